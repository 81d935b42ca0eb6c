/**
 * Marks an English text that is kept as data and translated only when shown, so that the check for
 * Chinese entries sees it: `{ title: textKey("Appearance") }`, later `t(row.title)`.
 */
export function textKey<Text extends string>(text: Text): Text {
  return text;
}
