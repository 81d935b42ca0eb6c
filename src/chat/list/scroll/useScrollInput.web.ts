import { useEffect, useEffectEvent } from "react";
import { followScrollInput } from "./followScrollInput";
import type { UseScrollInput } from "./scrollInputProps";

/** The scroll bar of an inverted list would run the wrong way. */
const PROPS = { showsVerticalScrollIndicator: false };

export const useScrollInput: UseScrollInput = (list, onDragging) => {
  const tell = useEffectEvent(onDragging);
  useEffect(() => {
    const node: unknown = list.current?.getScrollableNode();
    if (!(node instanceof HTMLElement)) return;
    return followScrollInput(node, (dragging) => tell(dragging));
  }, [list]);
  return PROPS;
};
