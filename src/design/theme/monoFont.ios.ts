/**
 * Gives iOS the name of its fixed-width font, Menlo.
 */
export const monoFont = "Menlo";
