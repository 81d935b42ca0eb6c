import type { UseScrollInput } from "./scrollInputProps";

export const useScrollInput: UseScrollInput = (_list, onDragging) => {
  const begin = () => onDragging(true);
  const end = () => onDragging(false);
  return {
    onScrollBeginDrag: begin,
    onScrollEndDrag: end,
    onMomentumScrollBegin: begin,
    onMomentumScrollEnd: end,
  };
};
