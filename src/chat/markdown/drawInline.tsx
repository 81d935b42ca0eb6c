import { Fragment, type ReactNode } from "react";
import { Platform, Text } from "react-native";
import type { Drawing } from "./drawing";
import type { InlineToken } from "./nodes";

/** Renders the parts of a text, keyed by index since they have no ids. */
export const drawEach = <Part,>(
  parts: readonly Part[],
  draw: (part: Part, index: number) => ReactNode,
) =>
  parts.map((part, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: parts have no ids
    <Fragment key={index}>{draw(part, index)}</Fragment>
  ));

/**
 * A zero-width space: lets a line break beside inline code, which phones pad with no-break spaces.
 */
const MAY_BREAK = "\u200b";
const BLANK = "\u00a0";

/** Renders inline tokens as the children of a `Text`. */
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
      const { codeInline, codeSpace } = drawing;
      // Browsers pad it by its style, so that what is copied there goes into a shell as it is.
      if (Platform.OS === "web") return <Text style={codeInline}>{token.text}</Text>;
      const space = <Text style={codeSpace}>{BLANK}</Text>;
      return (
        <>
          {MAY_BREAK}
          <Text style={codeInline}>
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
