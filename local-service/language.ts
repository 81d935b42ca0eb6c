/** The service speaks two languages. */
export type Language = "en" | "zh";

/** A text in both. */
export type Pair = Readonly<Record<Language, string>>;

/** The language that a text is written in. */
export const writtenIn = (text: string): Language => (/\p{Script=Han}/u.test(text) ? "zh" : "en");
