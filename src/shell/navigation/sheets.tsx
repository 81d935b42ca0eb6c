// A .tsx without JSX: beside a .ts, Metro would pass over the .web.tsx.
import type { Sheets } from "./sheetsPort";

/** Phones have sheets of their own. */
export const sheets: Sheets = {
  present: (options) => options,
  isSheet: (options) => options.presentation === "formSheet",
};
