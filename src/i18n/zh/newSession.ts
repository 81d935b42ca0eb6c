/** The new-session sheet, its places and folders. */
export const newSession: Readonly<Record<string, string>> = {};
