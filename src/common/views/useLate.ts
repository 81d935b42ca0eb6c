import { useEffect, useState } from "react";

const DELAY_MS = 500;

/** True once the view has stood for a time, by default a moment: what passes sooner needs no spinner. */
export function useLate(delay = DELAY_MS): boolean {
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), delay);
    return () => clearTimeout(timer);
  }, [delay]);
  return late;
}
