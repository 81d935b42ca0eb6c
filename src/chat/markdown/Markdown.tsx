import { memo, useMemo, useState } from "react";
import { useTheme } from "@/design";
import { blocksFor } from "./blocksFor";
import { drawingOf } from "./drawing";
import { growingBlocks } from "./growingBlocks";
import { MarkdownBlocks } from "./MarkdownBlocks";
import type { MarkdownProps } from "./markdownProps";

/** What an agent wrote, drawn as it meant it. Links are handed to whoever asked for the text. */
export const Markdown = memo(function Markdown({
  markdown,
  hash,
  done = true,
  tone = "body",
  onLink,
}: MarkdownProps) {
  const theme = useTheme();
  // Every block is drawn again when this changes.
  const drawing = useMemo(() => drawingOf(theme, tone, onLink), [theme, tone, onLink]);
  const [read] = useState(growingBlocks);
  const blocks = done && hash ? blocksFor(markdown, hash) : read(markdown);
  return <MarkdownBlocks blocks={blocks} drawing={drawing} />;
});
