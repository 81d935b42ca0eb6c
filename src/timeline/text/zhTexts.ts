import type { ZhEnMsg } from "@/core/pair";

/** The Chinese side of a table of pairs, for callers that know no other language. */
export function zhTexts<Key extends string>(
  table: Readonly<Record<Key, ZhEnMsg>>,
): Readonly<Record<Key, string>> {
  const texts = Object.entries<ZhEnMsg>(table).map(([key, { zh }]) => [key, zh]);
  return Object.fromEntries(texts) as Record<Key, string>;
}
