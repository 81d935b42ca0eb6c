import { useEffect, useEffectEvent } from "react";
import { followScrollInput } from "./followScrollInput";
import type { UseScrollInput } from "./scrollInputProps";

const PROPS = {
  // That of an inverted list would run the wrong way.
  showsVerticalScrollIndicator: false,
  // Not on phones: Android would leave out the last scroll, too.
  scrollEventThrottle: 32,
};

export const useScrollInput: UseScrollInput = (list, onDragging) => {
  const tell = useEffectEvent(onDragging);
  useEffect(() => {
    const node: unknown = list.current?.getScrollableNode();
    if (!(node instanceof HTMLElement)) return;
    return followScrollInput(node, (dragging) => tell(dragging));
  }, [list]);
  return PROPS;
};
