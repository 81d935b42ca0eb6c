/**
 * The text for as many, since English counts one as one. Both are whole texts, marked by `textKey`:
 * `tf(counted(n, textKey("{n} file"), textKey("{n} files")), { n })`.
 */
export const counted = <Text extends string>(n: number, one: Text, many: Text): Text =>
  n === 1 ? one : many;
