/**
 * Has a phone's screen reader say what has just appeared. A browser's does so by itself, for the role
 * "alert". Here it is the phones' file that has the ending: unit tests run stores that call this in Node,
 * which can't load React Native.
 */
export const announceAlert = (_text: string): void => {};
