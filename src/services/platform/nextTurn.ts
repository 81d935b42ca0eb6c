/** A phone's touches come through only between two timers: promises alone would keep them waiting. */
export const nextTurn = () => new Promise<void>((resolve) => setTimeout(resolve, 0));
