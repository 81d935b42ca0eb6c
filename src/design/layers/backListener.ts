/**
 * Calls `onBack` when the user presses the phone's back button or, in a browser, Escape or Back. The
 * newest listener is called first; one that returns false passes the press on to the next.
 */
export type UseBack = (onBack: () => boolean, on?: boolean) => void;
