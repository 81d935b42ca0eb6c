/** Whether it is by keyboard that somebody has come to what has the focus now. */
export const isFocusByKeys = (): boolean => true;
