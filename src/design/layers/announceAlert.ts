/**
 * Has a phone's screen reader say what has just appeared. A browser's does so by itself, for the role
 * "alert". Not a `.web` pair, so that stores which call it run in Node.
 */
export const announceAlert = (_text: string): void => {};
