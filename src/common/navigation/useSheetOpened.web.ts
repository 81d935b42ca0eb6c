import { useEffect, useState } from "react";
import { SLIDE } from "./sheet";

/** The browser's stack doesn't tell when a transition ends. */
export function useSheetOpened(): boolean {
  const [opened, setOpened] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setOpened(true), SLIDE.duration);
    return () => clearTimeout(timer);
  }, []);
  return opened;
}
