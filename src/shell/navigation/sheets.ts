import type { Sheets } from "./sheetsPort";

/** Phones have sheets of their own. */
export const sheets: Sheets = { present: (options) => options };
