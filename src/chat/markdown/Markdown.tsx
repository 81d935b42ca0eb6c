import { memo, useState } from "react";
import { blocksFor } from "./blocksFor";
import type { MarkdownTone } from "./drawing";
import { growingBlocks } from "./growingBlocks";
import { MarkdownBlocks } from "./MarkdownBlocks";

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

/** Renders an agent's Markdown. Presses on links go to `onLink`. */
export const Markdown = memo(function Markdown({
  markdown,
  hash,
  done = true,
  tone,
  onLink,
}: MarkdownProps) {
  const [read] = useState(growingBlocks);
  const blocks = done && hash ? blocksFor(markdown, hash) : read(markdown);
  return <MarkdownBlocks blocks={blocks} tone={tone} onLink={onLink} />;
});
