/** A browser would have to ask the service whether it may send a header for it. */
export const UNCACHED: Readonly<Record<string, string>> = {};
