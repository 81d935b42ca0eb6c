import { useEffect } from "react";
import type { UsePressFilter } from "./pressFilterPort";

const NO_PROPS = {};

/** react-native-web presses by the browser's click, and has no prop for its way down. */
export const usePressFilter: UsePressFilter = (viewRef, isDropped) => {
  useEffect(() => {
    const view: unknown = viewRef.current;
    if (!(view instanceof HTMLElement)) return;
    const onClick = (event: MouseEvent) => {
      const isByPointer = event.detail > 0;
      if (!isByPointer || !isDropped()) return;
      event.preventDefault();
      event.stopPropagation();
    };
    view.addEventListener("click", onClick, true);
    return () => view.removeEventListener("click", onClick, true);
  }, [viewRef, isDropped]);
  return NO_PROPS;
};
