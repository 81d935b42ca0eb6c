export type MarkdownTone = "body" | "narr";

export type MarkdownProps = {
  markdown: string;
  /** A key that changes with the text. Finished text that has one is parsed once for all its views. */
  hash?: string;
  /** False while the text is still arriving. */
  done?: boolean;
  /** "narr" is what the agent says between its steps. */
  tone?: MarkdownTone;
  onLink?: (href: string) => void;
};
