/** The first `max` UTF-16 units of a text, one less where the cut would split a surrogate pair. */
export function headOf(text: string, max: number): string {
  if (text.length <= max) return text;
  const last = text.charCodeAt(max - 1);
  const splitsPair = last >= 0xd800 && last <= 0xdbff;
  return text.slice(0, splitsPair ? max - 1 : max);
}

/** `headOf` with "…" after it when something was cut. */
export function cutText(text: string, max: number): string {
  return text.length <= max ? text : `${headOf(text, max)}…`;
}

/**
 * The text without those of the given characters that it ends in. A pattern such as `\s+$` does the
 * same, but takes quadratic time when a long run of them stands in the middle.
 */
export function withoutEnd(text: string, characters: string): string {
  let end = text.length;
  while (end > 0 && characters.includes(text.charAt(end - 1))) end--;
  return text.slice(0, end);
}
