/** Whether a layer that is to be seen may show already. On ios it has to wait for the one before. */
export const useOverlayTurn = (visible: boolean): boolean => visible;
