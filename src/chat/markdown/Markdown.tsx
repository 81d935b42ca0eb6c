import { memo } from "react";
import { useTheme } from "@/design";
import { blocksFor } from "./blocksFor";
import { drawingOf } from "./drawing";
import { MarkdownBlocks } from "./MarkdownBlocks";
import type { MarkdownProps } from "./markdownProps";
import { tailBlocks } from "./tailBlocks";

/** What an agent wrote, drawn as it meant it. Links are handed to whoever asked for the text. */
export const Markdown = memo(function Markdown({
  markdown,
  hash,
  done = true,
  tone = "body",
  onLink,
}: MarkdownProps) {
  const drawing = drawingOf(useTheme(), tone, onLink);
  const blocks = done && hash ? blocksFor(markdown, hash) : tailBlocks(markdown);
  return <MarkdownBlocks blocks={blocks} drawing={drawing} />;
});
