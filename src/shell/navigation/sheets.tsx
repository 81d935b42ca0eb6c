// The bundler pairs files of the same kind only, hence the "x".
import type { Sheets } from "./sheetsPort";

/** Phones have sheets of their own. */
export const sheets: Sheets = { present: (options) => options };
