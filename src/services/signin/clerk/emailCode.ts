/** Digits of the code that is sent by e-mail. */
export const CODE_LEN = 6;

/** The code in whatever was typed or pasted. */
export const codeDigits = (text: string) => text.replace(/\D/g, "").slice(0, CODE_LEN);

export const validEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text.trim());
