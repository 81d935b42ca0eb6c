import { textPieces } from "@/design";
import { type InlineToken, inlineText } from "./nodes";

/** A paragraph in the pieces in which a text of its length is drawn, nearly always a single one. */
export function inlinePieces(
  tokens: readonly InlineToken[],
  fontScale: number,
): readonly (readonly InlineToken[])[] {
  const text = inlineText(tokens);
  const pieces = textPieces(text, fontScale);
  if (pieces.length === 1) return [tokens];
  let end = 0;
  return pieces.map((piece) => {
    // The end of a line between two pieces is in neither.
    const start = text.indexOf(piece, end);
    end = start + piece.length;
    return partOf(tokens, start, end);
  });
}

/** What stands between two places of the tokens' text. Bold text that goes on there is bold in both parts. */
function partOf(tokens: readonly InlineToken[], from: number, to: number): InlineToken[] {
  let end = 0;
  return tokens.flatMap((token): InlineToken[] => {
    const start = end;
    end += inlineText([token]).length;
    if (end <= from || start >= to) return [];
    if (token.type === "br") return [token];
    if ("tokens" in token) {
      return [{ ...token, tokens: partOf(token.tokens, from - start, to - start) }];
    }
    return [{ ...token, text: token.text.slice(Math.max(0, from - start), to - start) }];
  });
}
