/**
 * Headers by which a reply isn't kept. Android would write each one to its disk, where it outlasts the
 * sign-out; a phone's `fetch` ignores the option for it.
 */
export const UNCACHED: Readonly<Record<string, string>> = { "Cache-Control": "no-store" };
