/** The system's font with letters of one width. iOS has none by a general name. */
export const monoFont = "monospace";
