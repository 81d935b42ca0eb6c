/**
 * Leads the keyboard into a view that now lies over the page, and back to where it was when the returned
 * function runs.
 */
export type TakeFocus = (view: unknown) => () => void;
