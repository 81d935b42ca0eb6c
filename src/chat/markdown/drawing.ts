import type { TextStyle } from "react-native";
import { browserStyle, pick, side, type Theme, textStyle } from "@/design";

export type MarkdownTone = "body" | "narr";

/** The styles and link callback of one text; all its blocks share them. */
export type Drawing = {
  theme: Theme;
  base: TextStyle;
  /** Blocks of code. */
  code: TextStyle;
  /** Code within a line. */
  codeInline: TextStyle;
  /** The blanks that keep inline code off the edges of its background, on phones. */
  codeSpace: TextStyle;
  /** The width of such a blank. */
  codePad: number;
  codeRadius: number;
  /** A code block's language. */
  label: TextStyle;
  /** Below a block. */
  gap: number;
  /** The column of a list's bullets and numbers. */
  indent: number;
  /** Above and below each list item. */
  itemGap: number;
  onLink: ((href: string) => void) | undefined;
};

/** A blank's share of its font size. */
const BLANK = 0.6;

export function drawingOf(
  theme: Theme,
  tone: MarkdownTone,
  onLink?: (href: string) => void,
): Drawing {
  const { spec, color } = theme;
  const { paragraph, code, list, item } = pick(spec.markdown).parts;
  const narration = pick(spec["run-narration"]).parts.text;
  const narrates = tone === "narr";
  const text = narrates ? narration : paragraph;

  const codeStyle = { ...textStyle(code?.text, theme), color: color.textPrimary };
  const { lineHeight: _, ...codeInline } = codeStyle;
  const codePad = side(code?.padding, 1) ?? 0;
  return {
    theme,
    base: {
      ...textStyle(text?.text, theme),
      color: narrates ? color.textSecondary : color.textPrimary,
    },
    code: codeStyle,
    codeInline: {
      ...codeInline,
      backgroundColor: color.fill,
      borderRadius: 6,
      ...browserStyle({
        paddingHorizontal: `${codePad}px`,
        // Browsers make room for each size in a line, so one with code would be higher than the others.
        lineHeight: "0",
      }),
    },
    // A font size of 0 would be treated as unset.
    codeSpace: { fontSize: codePad / BLANK || 0.01 },
    codePad,
    codeRadius: typeof code?.radius === "number" ? code.radius : 0,
    label: textStyle(pick(spec["run-tools"]).parts.chip?.text, theme),
    gap: side(text?.margin, 2) ?? 0,
    indent: side(list?.padding, 3) ?? 0,
    itemGap: side(item?.margin, 0) ?? 0,
    onLink,
  };
}

export const sizeOf = (style: TextStyle) => style.fontSize ?? 16;
