/** The chat: its list, composer, sheets and panel. */
export const chat: Readonly<Record<string, string>> = {};
