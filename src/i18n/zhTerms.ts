/** Words that the Chinese texts use for one thing, each with the one that is shown. */
export const ZH_TERMS: readonly (readonly [from: string, to: string])[] = [["云电脑", "云主机"]];

export function normalizeZh(text: string): string {
  return ZH_TERMS.reduce((result, [from, to]) => result.replaceAll(from, to), text);
}
