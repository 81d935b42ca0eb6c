import type { BlockNode } from "./nodes";
import { parseBlocks } from "./parseBlocks";

const MAX_TEXTS = 2000;

type Entry = { readonly text: string; readonly blocks: readonly BlockNode[] };

/** In order of use, the most recent last. */
const entries = new Map<string, Entry>();

/** The blocks of a finished text, parsed once for all its views. `hash` is a key that changes with the text. */
export function blocksFor(text: string, hash: string): readonly BlockNode[] {
  const key = `${hash}:${text.length}`;
  const known = entries.get(key);
  // Different texts can have one key.
  const entry = known?.text === text ? known : { text, blocks: parseBlocks(text) };
  entries.delete(key);
  entries.set(key, entry);
  if (entries.size > MAX_TEXTS) entries.delete(entries.keys().next().value ?? "");
  return entry.blocks;
}

export const clearBlockCache = (): void => entries.clear();
