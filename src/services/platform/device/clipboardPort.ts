/** Both reject when the system refuses. */
export type ClipboardPort = {
  writeText(text: string): Promise<void>;
  readText(): Promise<string>;
};
