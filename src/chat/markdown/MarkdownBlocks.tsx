import { memo, useMemo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useTheme, useThemeSettings } from "@/design";
import { drawEach, drawInline } from "./drawInline";
import { type Drawing, drawingOf, type MarkdownTone, sizeOf } from "./drawing";
import { inlinePieces } from "./inlinePieces";
import { MarkdownCode } from "./MarkdownCode";
import type { BlockNode, HeadingNode, InlineToken, ListItem, ListNode } from "./nodes";
import { Table } from "./Table";

type Props = { blocks: readonly BlockNode[]; tone?: MarkdownTone; onLink?: (href: string) => void };

export function MarkdownBlocks({ blocks, tone = "body", onLink }: Props) {
  const theme = useTheme();
  // Every block re-renders when this changes.
  const drawing = useMemo(() => drawingOf(theme, tone, onLink), [theme, tone, onLink]);
  return <Blocks blocks={blocks} drawing={drawing} />;
}

type BlocksProps = { blocks: readonly BlockNode[]; drawing: Drawing };

/** Blocks one below the other. The last one leaves the space below to what surrounds them. */
function Blocks({ blocks, drawing }: BlocksProps) {
  return (
    <View>
      {drawEach(blocks, (node, index) => (
        <Block
          node={node}
          drawing={drawing}
          above={spaceAbove(node, blocks[index - 1])}
          last={index === blocks.length - 1}
        />
      ))}
    </View>
  );
}

/** What a block needs beyond the space that the one before leaves. */
function spaceAbove(node: BlockNode, before: BlockNode | undefined): number {
  if (!before) return 0;
  // The first text of a list item leaves none, and a list within keeps close to it.
  const inItem = before.type === "text" && node.type !== "list";
  return node.type === "heading" || inItem ? 8 : 0;
}

type BlockProps = { node: BlockNode; drawing: Drawing; above: number; last: boolean };

const Block = memo(function Block({ node, drawing, above, last }: BlockProps) {
  const { theme, base, gap } = drawing;
  const apart = { marginTop: above, marginBottom: last || node.type === "text" ? 0 : gap };
  switch (node.type) {
    case "text":
    case "paragraph":
      return (
        <View style={apart}>
          <Paragraph tokens={node.tokens} drawing={drawing} />
        </View>
      );
    case "heading":
      return (
        <Text
          role="heading"
          aria-level={node.depth}
          style={[base, headingStyle(node, drawing), apart]}
        >
          {drawInline(node.tokens, drawing)}
        </Text>
      );
    case "hr":
      return (
        <View style={{ height: 1, marginVertical: gap, backgroundColor: theme.color.separator }} />
      );
    case "code":
      return (
        <View style={apart}>
          <MarkdownCode code={node} drawing={drawing} />
        </View>
      );
    case "blockquote":
      return (
        <View style={[styles.quote, { borderLeftColor: theme.color.separator }, apart]}>
          <Blocks
            blocks={node.tokens}
            drawing={{ ...drawing, base: { ...base, color: theme.color.textSecondary } }}
          />
        </View>
      );
    case "list":
      return (
        <View style={apart}>
          <List node={node} drawing={drawing} />
        </View>
      );
    case "table":
      return (
        <View style={apart}>
          <Table table={node} drawing={drawing} />
        </View>
      );
  }
});

function Paragraph({ tokens, drawing }: { tokens: readonly InlineToken[]; drawing: Drawing }) {
  const { fontScale } = useThemeSettings();
  return drawEach(inlinePieces(tokens, fontScale), (piece) => (
    <Text style={drawing.base}>{drawInline(piece, drawing)}</Text>
  ));
}

/** Factors of the body text's size, by heading depth. */
const HEADING_SIZES = [1.35, 1.2, 1.08];

function headingStyle({ depth }: HeadingNode, { theme, base }: Drawing) {
  const fontSize = sizeOf(base) * (HEADING_SIZES[depth - 1] ?? 1);
  return {
    fontSize,
    lineHeight: fontSize * 1.35,
    fontWeight: "600",
    color: theme.color.textHeading,
  } as const;
}

function List({ node, drawing }: { node: ListNode; drawing: Drawing }) {
  const width = markerWidth(node, drawing);
  return drawEach(node.items, (item, index) => (
    <Item
      item={item}
      marker={node.ordered ? `${node.start + index}.` : "•"}
      width={width}
      drawing={drawing}
    />
  ));
}

/** Numbers of two digits and more need a wider column, the same for the whole list. */
function markerWidth({ ordered, start, items }: ListNode, { base, indent }: Drawing): number {
  const digits = ordered ? `${start + items.length - 1}`.length : 0;
  return Math.max(indent, sizeOf(base) * (digits * 0.55 + 0.65));
}

type ItemProps = { item: ListItem; marker: string; width: number; drawing: Drawing };

const Item = memo(function Item({ item, marker, width, drawing }: ItemProps) {
  const { theme, base, itemGap } = drawing;
  // A list at the end has left its space already.
  const endsInList = item.tokens.at(-1)?.type === "list";
  return (
    <View style={[styles.item, { marginTop: itemGap, marginBottom: endsInList ? 0 : itemGap }]}>
      <Text style={[base, { width, color: theme.color.textTertiary }]}>
        {/* The checked one as a letter: an iPhone also has it as a coloured picture. */}
        {item.task ? (item.checked ? "☑\uFE0E" : "☐") : marker}
      </Text>
      <View style={styles.content}>
        <Blocks blocks={item.tokens} drawing={drawing} />
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  quote: { borderLeftWidth: 3, paddingLeft: 10 },
  item: { flexDirection: "row" },
  // Long words would widen the row past the screen.
  content: { flex: 1, minWidth: 0 },
});
