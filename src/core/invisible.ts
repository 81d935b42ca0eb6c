/**
 * What nobody sees, or sees as a blank: control and format characters, blank letters such as those of
 * Braille and Hangul, and Unicode's tags, a second alphabet that no device draws but every model reads.
 * An order can hide in such characters, or behind many of them.
 */
const UNSEEN = String.raw`\p{Cc}\p{Default_Ignorable_Code_Point}\u2800\uFFF9-\uFFFB`;

/** White space and whatever else looks empty. */
export const BLANK = new RegExp(`[\\s${UNSEEN}]`, "gu");

/** What has no place in a command or a link: all but white space, what joins letters, and the colour of emoji. */
export const HIDDEN = new RegExp(`(?![\\t\\n\\r\\u200C\\u200D\\uFE0F])[${UNSEEN}]`, "gu");

/** What has no place in any text. Some languages need the rest, such as marks of the direction of writing. */
export const HIDDEN_IN_PROSE = /[\u2800\u3164\uFFA0\u{E0000}-\u{E00FF}]/gu;

/** What a device draws for a character that it doesn't know. */
export const UNKNOWN = "\uFFFD";

/** Deeply indented code has less. */
const GAP = new RegExp(`(?:(?!\\n)${BLANK.source}){9,}`, "gu");
const EMPTY_LINES = new RegExp(`\\n${BLANK.source}*\\n`, "gu");

/** The text without gaps that push the rest of it out of sight. `emptyLines` stands for any number of them. */
export const closedUp = (text: string, emptyLines: string): string =>
  text.replace(GAP, " ").replace(EMPTY_LINES, emptyLines);
