import type { ClipboardPort } from "./clipboardPort";

/** Not by the library: it reports a copy as done that the browser has refused. */
export const clipboard: ClipboardPort = {
  writeText: async (text) => navigator.clipboard.writeText(text),
  readText: async () => navigator.clipboard.readText(),
};
