/**
 * The one or two hyphens that an option begins with, and the letter behind them: no line may end in
 * between. A line that is drawn with hyphens may.
 */
export const OPTION_STARTS = /(?<!\S)(--?(?!-)\S?)/u;
