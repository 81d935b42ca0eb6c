import type { TextStyle, ViewStyle } from "react-native";
import type { Theme } from "../theme/theme";
import type {
  AnyComponent,
  AnyVariant,
  Sides,
  SpecBox,
  SpecColor,
  SpecText,
  Variant,
} from "./specBox";
import type { PartsOf } from "./specNames";

const variant = (spec: AnyComponent, name: string | null) =>
  name !== null && Object.hasOwn(spec, name) ? spec[name] : undefined;

/** The variant "default", of a component that has one. */
export function pick<Part extends string>(
  spec: { readonly default?: Variant<Part> } | undefined,
): Variant<Part>;
/**
 * A variant of a component, else the fallback ("default" unless given, none for null), else one
 * without any measurement.
 */
export function pick<Spec extends AnyComponent, Name extends keyof Spec & string>(
  spec: Spec | undefined,
  name: Name,
  fallback?: (keyof Spec & string) | null,
): Variant<PartsOf<Spec[Name]>>;
export function pick(
  spec: AnyComponent = {},
  name = "default",
  fallback: string | null = "default",
): AnyVariant {
  return variant(spec, name) ?? variant(spec, fallback) ?? { root: {}, parts: {} };
}

/** One side of a padding or margin: 0 top, 1 right, 2 bottom, 3 left. */
export const side = (value: Sides | undefined, index: 0 | 1 | 2 | 3): number | undefined =>
  typeof value === "object" ? value[index] : value;

const SIDES = ["Top", "Right", "Bottom", "Left"];
const CORNERS = ["TopLeft", "TopRight", "BottomRight", "BottomLeft"];

type Style = Record<string, unknown>;

/** The style's key is `before`, the side's name, `after`: border, Top, Width. */
function setSides(
  style: Style,
  value: unknown,
  before: string,
  after = "",
  names: readonly string[] = SIDES,
) {
  if (value === undefined) return;
  if (!Array.isArray(value)) {
    style[before + after] = value;
    return;
  }
  names.forEach((name, i) => {
    if (value[i] !== undefined) style[before + name + after] = value[i];
  });
}

const isSides = (color: SpecBox["borderColor"]): color is readonly SpecColor[] =>
  Array.isArray(color);

export type BoxOptions = {
  /** On unless false. */
  padding?: boolean;
  margin?: boolean;
  /** Takes over a leading scale; no other transform is understood. */
  transform?: boolean;
  /** Both lengths, or only one. A height alone is the least one: letters may be larger than usual. */
  size?: boolean | "w" | "h";
};

/** Fits a View and a Text alike: React Native's types let neither take the other's style. */
export type BoxStyle = ViewStyle & TextStyle;

/**
 * The style of a box. What the spec leaves out is left out, so that the platform's or the view's
 * own value applies.
 */
export function boxStyle(
  box: SpecBox | undefined,
  theme: Theme,
  options: BoxOptions = {},
): BoxStyle {
  const style: Style = {};
  if (!box) return style;

  if (options.padding !== false) setSides(style, box.padding, "padding");
  if (options.margin) setSides(style, box.margin, "margin");
  if (options.transform) {
    const scale = box.transform?.match(/^scale\(([\d.]+)\)/)?.[1];
    if (scale) style.transform = [{ scale: Number(scale) }];
  }
  setSides(style, box.radius, "border", "Radius", CORNERS);
  if (box.background) style.backgroundColor = theme.resolve(box.background);
  if (box.borderWidth !== undefined) {
    setSides(style, box.borderWidth, "border", "Width");
    const color = box.borderColor;
    setSides(
      style,
      isSides(color) ? color.map((one) => theme.resolve(one)) : theme.resolve(color),
      "border",
      "Color",
    );
  }
  if (box.shadow) style.boxShadow = theme.resolve(box.shadow);
  if (box.opacity !== undefined) style.opacity = box.opacity;
  if (typeof box.gap === "object") [style.rowGap, style.columnGap] = box.gap;
  else if (box.gap !== undefined) style.gap = box.gap;

  const { size } = options;
  if (box.h && size === true) style.height = box.h;
  if (box.h && size === "h") style.minHeight = box.h;
  if (box.w && (size === true || size === "w")) style.width = box.w;
  return style;
}

export function textStyle(text: SpecText | undefined, theme: Theme): TextStyle {
  const style: TextStyle = {};
  if (!text) return style;
  if (text.size) style.fontSize = text.size;
  if (text.weight) style.fontWeight = `${text.weight}`;
  if (text.lineHeight) style.lineHeight = text.lineHeight;
  if (text.letterSpacing) style.letterSpacing = text.letterSpacing;
  if (text.color) style.color = theme.resolve(text.color);
  if (text.mono) style.fontFamily = theme.fonts.mono;
  if (text.numeric === "tabular-nums") style.fontVariant = ["tabular-nums"];
  return style;
}
