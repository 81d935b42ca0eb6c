/** More than fits on any line. */
const SHOWN = 400;

/** The beginning of a text without its line breaks, which the browser would keep even on one line. */
export const oneLine = (text: string): string => text.slice(0, SHOWN).replace(/\s+/g, " ").trim();
