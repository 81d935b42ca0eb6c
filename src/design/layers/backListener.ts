/**
 * Calls back when the reader asks for the way back: by the phone's button, in a browser by Escape. The
 * newest listener is asked first; one that returns false leaves it to the next.
 */
export type UseBack = (onBack: () => boolean, on?: boolean) => void;
