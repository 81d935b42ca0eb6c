import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { drawEach } from "./drawEach";
import { drawInline } from "./drawInline";
import { type Drawing, sizeOf } from "./drawing";
import { MarkdownTable } from "./MarkdownTable";
import type { BlockNode, CodeNode, HeadingNode, ListNode } from "./nodes";

type Props = { blocks: readonly BlockNode[]; drawing: Drawing };

/** Blocks one below the other. The last one leaves the space below to what surrounds them. */
export function MarkdownBlocks({ blocks, drawing }: Props) {
  return (
    <View>
      {drawEach(blocks, (node, index) => (
        <Block
          node={node}
          drawing={drawing}
          first={index === 0}
          last={index === blocks.length - 1}
        />
      ))}
    </View>
  );
}

type BlockProps = { node: BlockNode; drawing: Drawing; first: boolean; last: boolean };

const Block = memo(function Block({ node, drawing, first, last }: BlockProps) {
  const { theme, base, gap } = drawing;
  const below = { marginBottom: last ? 0 : gap };
  switch (node.type) {
    case "text":
      return <Text style={base}>{drawInline(node.tokens, drawing)}</Text>;
    case "paragraph":
      return <Text style={[base, below]}>{drawInline(node.tokens, drawing)}</Text>;
    case "heading":
      return (
        <Text
          role="heading"
          style={[base, headingStyle(node, drawing), !first && styles.parted, below]}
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
        <View style={below}>
          <Code node={node} drawing={drawing} />
        </View>
      );
    case "blockquote":
      return (
        <View style={[styles.quote, { borderLeftColor: theme.color.separator }, below]}>
          <MarkdownBlocks
            blocks={node.tokens}
            drawing={{ ...drawing, base: { ...base, color: theme.color.textSecondary } }}
          />
        </View>
      );
    case "list":
      return (
        <View style={below}>
          <List node={node} drawing={drawing} />
        </View>
      );
    case "table":
      return (
        <View style={below}>
          <MarkdownTable table={node} drawing={drawing} />
        </View>
      );
  }
});

/** Of the text around it, by depth. */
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

function Code({ node, drawing }: { node: CodeNode; drawing: Drawing }) {
  const { theme, code, codeRadius, label } = drawing;
  return (
    <View style={[styles.code, { backgroundColor: theme.color.inset, borderRadius: codeRadius }]}>
      {node.lang !== "" && (
        <Text style={[label, styles.language, { color: theme.color.textTertiary }]}>
          {node.lang}
        </Text>
      )}
      <Text selectable style={code}>
        {node.text}
      </Text>
    </View>
  );
}

function List({ node, drawing }: { node: ListNode; drawing: Drawing }) {
  const { theme, base, indent, itemGap } = drawing;
  return drawEach(node.items, (item, index) => (
    <View style={[styles.item, { marginVertical: itemGap }]}>
      <Text style={[base, { width: indent, color: theme.color.textTertiary }]}>
        {item.task ? (item.checked ? "☑" : "☐") : node.ordered ? `${node.start + index}.` : "•"}
      </Text>
      <View style={styles.content}>
        <MarkdownBlocks blocks={item.tokens} drawing={drawing} />
      </View>
    </View>
  ));
}

const styles = StyleSheet.create({
  parted: { marginTop: 8 },
  code: { padding: 10 },
  language: { marginBottom: 4 },
  quote: { borderLeftWidth: 3, paddingLeft: 10 },
  item: { flexDirection: "row" },
  // Long words would widen the row past the screen.
  content: { flex: 1, minWidth: 0 },
});
