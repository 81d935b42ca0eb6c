/** Line heights of a turn's message and of its reply. */
export const TEXT_LINE = 24;
export const REPLY_LINE = 20;

/** The sheet's other pieces, with the spaces between them and two rows of the list. */
const REST = 304;

/**
 * How many lines of a turn the card shows in a sheet of that height. They depend on nothing else, so
 * the button beneath stands still while one moves through the turns.
 */
export function cardLines(height: number): { text: number; reply: number } {
  const free = height - REST;
  const text =
    free >= 3 * TEXT_LINE + 3 * REPLY_LINE ? 3 : free >= 2 * TEXT_LINE + 2 * REPLY_LINE ? 2 : 1;
  const reply = Math.floor((free - text * TEXT_LINE) / REPLY_LINE);
  return { text, reply: Math.min(5, Math.max(1, reply)) };
}
