import type { InlineToken } from "./nodes";

/** What tokens say, without how they look. */
export const inlineText = (tokens: readonly InlineToken[]): string =>
  tokens
    .map((token) => {
      if (token.type === "br") return "\n";
      return "tokens" in token ? inlineText(token.tokens) : token.text;
    })
    .join("");
