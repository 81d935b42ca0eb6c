/** After a press by mouse or finger the focus may come to a control that nobody looks for. */
export const isFocusByKeys = (): boolean => document.documentElement.dataset.input !== "pointer";
