import type { BlockNode, ListItem, TableCell } from "./nodes";
import { tailBlocks } from "./tailBlocks";

/**
 * Parses a text that grows from call to call. Unchanged blocks, list items and table rows come back
 * as the same objects, so that only the end of a long list re-renders.
 */
export function growingBlocks(): (text: string) => readonly BlockNode[] {
  let blocks: readonly BlockNode[] = [];
  return (text) => {
    blocks = keepBlocks(tailBlocks(text), blocks);
    return blocks;
  };
}

const keepBlocks = (nodes: readonly BlockNode[], before: readonly BlockNode[]) =>
  nodes.map((node, index) => keepBlock(node, before[index]));

function keepBlock(node: BlockNode, before: BlockNode | undefined): BlockNode {
  if (node.type === before?.type && node.raw === before.raw) return before;
  if (node.type === "blockquote" && before?.type === "blockquote") {
    return { ...node, tokens: keepBlocks(node.tokens, before.tokens) };
  }
  if (node.type === "list" && before?.type === "list") {
    return { ...node, items: node.items.map((item, index) => keepItem(item, before.items[index])) };
  }
  if (node.type === "table" && before?.type === "table") {
    return { ...node, rows: node.rows.map((row, index) => keepRow(row, before.rows[index])) };
  }
  return node;
}

function keepItem(item: ListItem, before: ListItem | undefined): ListItem {
  if (!before) return item;
  const tokens = keepBlocks(item.tokens, before.tokens);
  const same =
    item.checked === before.checked &&
    tokens.length === before.tokens.length &&
    tokens.every((node, index) => node === before.tokens[index]);
  return same ? before : { ...item, tokens };
}

type Row = readonly TableCell[];

const keepRow = (row: Row, before: Row | undefined): Row =>
  before && row.length === before.length && row.every(({ text }, i) => text === before[i]?.text)
    ? before
    : row;
