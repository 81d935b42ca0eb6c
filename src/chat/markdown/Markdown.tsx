import { memo, useState } from "react";
import { blocksFor } from "./blocksFor";
import { growingBlocks } from "./growingBlocks";
import { MarkdownBlocks } from "./MarkdownBlocks";
import type { MarkdownProps } from "./markdownProps";

/** What an agent wrote, drawn as it meant it. Links are handed to whoever asked for the text. */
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
