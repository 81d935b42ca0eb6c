/** How a key file begins, also when its first line end has become a blank. */
const KEY_FILE = /^-----BEGIN [^-]+-----\s/;
/** Its marks and its headers, such as "Proc-Type: 4,ENCRYPTED", have blanks of their own. */
const PIECES = /-----(?:BEGIN|END) [^-]+-----|: | /g;

/**
 * A secret as it was before it was pasted. A field of one line makes blanks of a key file's line ends, or keeps
 * them, but the last is easily lost. No program can read the key either way.
 */
export function pastedSecret(typed: string): string {
  if (!KEY_FILE.test(typed)) return typed;
  const file = typed.trimEnd();
  const isOnOneLine = !file.includes("\n");
  return `${isOnOneLine ? file.replace(PIECES, (piece) => (piece === " " ? "\n" : piece)) : file}\n`;
}
