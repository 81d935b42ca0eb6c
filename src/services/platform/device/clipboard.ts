/*
 * Reads and writes text through Expo's clipboard, turning a refused copy, which resolves to false,
 * into a rejection.
 */
import { getStringAsync, setStringAsync } from "expo-clipboard";
import type { ClipboardPort } from "./clipboardPort";

export const clipboard: ClipboardPort = {
  async writeText(text) {
    if (!(await setStringAsync(text))) throw new Error("The clipboard took no text");
  },
  readText: () => getStringAsync(),
};
