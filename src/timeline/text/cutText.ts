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
