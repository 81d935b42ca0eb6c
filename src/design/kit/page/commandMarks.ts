/** Unicode's invisible marks that change the order in which the text around them is shown. */
const DIRECTION_MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

/** A command that can't hide by such marks in which order it runs: each is shown as an unknown character. */
export const withoutMarks = (command: string): string => command.replace(DIRECTION_MARKS, "\uFFFD");

/**
 * The one or two hyphens that an option begins with, and the letter behind them: no line may end in
 * between. A line that is drawn with hyphens may.
 */
export const OPTION_STARTS = /(?<!\S)(--?(?!-)\S?)/u;
