import { useRef } from "react";
import type { UseScrollInput } from "./scrollInputProps";

export const useScrollInput: UseScrollInput = (_list, onDragging) => {
  const isHeld = useRef(false);
  return {
    onScrollBeginDrag() {
      isHeld.current = true;
      onDragging(true);
    },
    onScrollEndDrag() {
      isHeld.current = false;
      onDragging(false);
    },
    onMomentumScrollBegin() {
      isHeld.current = false;
      onDragging(true);
    },
    // An iPhone also says so whenever the app has scrolled the list, be it under a finger.
    onMomentumScrollEnd() {
      if (!isHeld.current) onDragging(false);
    },
  };
};
