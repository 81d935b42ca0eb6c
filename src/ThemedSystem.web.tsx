import { useLayoutEffect } from "react";
import { useTheme } from "@/design";

/** What the browser itself draws follows the app: the page behind it, scrollbars, filled-in fields. */
export function ThemedSystem() {
  const { mode, color } = useTheme();
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    style.colorScheme = mode;
    style.backgroundColor = color.canvas;
  }, [mode, color]);
  return null;
}
