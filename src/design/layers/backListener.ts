/**
 * Calls `onBack` when the user presses the phone's back button or, in a browser, Escape or Back. The
 * newest listener is called first; one that returns false passes the press on to the next. Those of
 * a screen that lies beneath another are passed over.
 */
export type UseBack = (onBack: () => boolean, on?: boolean) => void;
