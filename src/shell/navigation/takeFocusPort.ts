/**
 * Moves the keyboard focus into a view that now lies over the page. The returned function moves it
 * back to where it was.
 */
export type TakeFocus = (view: unknown) => () => void;
