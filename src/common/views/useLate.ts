import { useEffect, useState } from "react";

const DELAY_MS = 500;

/** True once the view has stood for a moment. What passes sooner needs no spinner. */
export function useLate(): boolean {
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  return late;
}
