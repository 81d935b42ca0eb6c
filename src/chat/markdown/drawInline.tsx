import { Fragment, type ReactNode } from "react";
import { Text } from "react-native";
import type { Drawing } from "./drawing";
import type { InlineToken } from "./nodes";

/** Draws the parts of a text, which have no names: each is its place. */
export const drawEach = <Part,>(
  parts: readonly Part[],
  draw: (part: Part, index: number) => ReactNode,
) =>
  parts.map((part, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place
    <Fragment key={index}>{draw(part, index)}</Fragment>
  ));

/** Lets a line break beside inline code, which blanks that don't break hold together. */
const MAY_BREAK = "\u200b";
const BLANK = "\u00a0";

/** The inside of a text. */
export const drawInline = (tokens: readonly InlineToken[], drawing: Drawing): ReactNode =>
  drawEach(tokens, (token) => drawToken(token, drawing));

function drawToken(token: InlineToken, drawing: Drawing): ReactNode {
  const { color } = drawing.theme;
  switch (token.type) {
    case "text":
      return token.text;
    case "br":
      return "\n";
    case "codespan": {
      const space = <Text style={drawing.codeSpace}>{BLANK}</Text>;
      return (
        <>
          {MAY_BREAK}
          <Text style={drawing.codeInline}>
            {space}
            {token.text}
            {space}
          </Text>
          {MAY_BREAK}
        </>
      );
    }
    case "strong":
      return (
        <Text style={{ fontWeight: "600", color: color.textHeading }}>
          {drawInline(token.tokens, drawing)}
        </Text>
      );
    case "em":
      return <Text style={{ fontStyle: "italic" }}>{drawInline(token.tokens, drawing)}</Text>;
    case "link": {
      const { onLink } = drawing;
      return (
        <Text
          role="link"
          onPress={onLink && (() => onLink(token.href))}
          style={{ color: color.accentText, textDecorationLine: "underline" }}
        >
          {drawInline(token.tokens, drawing)}
        </Text>
      );
    }
  }
}
