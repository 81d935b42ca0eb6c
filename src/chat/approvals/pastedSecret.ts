/** How a key file begins when its first line end has become a blank. */
const ON_ONE_LINE = /^-----BEGIN [^-]+----- /;
/** Its marks and its headers, such as "Proc-Type: 4,ENCRYPTED", have blanks of their own. */
const PIECES = /-----(?:BEGIN|END) [^-]+-----|: | /g;

/**
 * A secret as it was before it was pasted. Into a field of one line a key file comes with blanks for line ends
 * and without its last one, and no program can read it so.
 */
export const pastedSecret = (typed: string): string =>
  ON_ONE_LINE.test(typed)
    ? `${typed.trimEnd().replace(PIECES, (piece) => (piece === " " ? "\n" : piece))}\n`
    : typed;
