import type { ColorToken } from "../theme/colors";
import type { ByMode } from "../theme/resolve";
import type { GlassRole, M3Role } from "../theme/roles";

/** A colour of the theme by name, or a literal "#rrggbb" or "#rrggbbaa". */
type ColorName = `@${ColorToken}` | `@m3.${M3Role}` | `@glass.${GlassRole}` | `#${string}`;
export type SpecColor = ColorName | ByMode<ColorName>;

/** One value for all sides, or top, right, bottom, left. There is no shorthand: two values are top and right. */
export type Sides = number | readonly number[];

export type SpecText = {
  size?: number;
  weight?: 400 | 500 | 600 | 700;
  lineHeight?: number;
  letterSpacing?: number;
  color?: SpecColor;
  mono?: boolean;
  numeric?: "tabular-nums";
  /** Colour of an input's placeholder. */
  placeholder?: SpecColor;
};

type SpecIcon = { size?: number; color?: SpecColor };

/**
 * Measurements of one box of a component. Any field may be missing: the view then uses a fallback
 * of its own.
 */
export type SpecBox = {
  w?: number;
  h?: number;
  /** Offset from the parent's top left corner. */
  x?: number;
  y?: number;
  /** Frame of a decorative part within its parent. */
  top?: number;
  right?: number;
  bottom?: number;
  left?: number;
  width?: number;
  height?: number;
  maxWidth?: number;
  maxHeight?: number;
  padding?: Sides;
  margin?: Sides;
  /** One gap, or that of the rows and that of the columns. */
  gap?: number | readonly [number, number];
  /** One radius, or top left, top right, bottom right, bottom left. */
  radius?: Sides;
  background?: SpecColor;
  /** As CSS writes it, in pixels. */
  shadow?: string | ByMode<string>;
  opacity?: number;
  borderWidth?: Sides;
  /** One colour, or one for each side. Without a border width it counts for nothing. */
  borderColor?: SpecColor | readonly SpecColor[];
  transform?: string;
  text?: SpecText;
  icon?: SpecIcon;
};

/** A state, kind or size of a component: its outer box and its named parts. A skin may lack any part. */
export type Variant<Part extends string> = {
  root: SpecBox;
  parts: { readonly [Name in Part]?: SpecBox };
};

/** What the tables of a skin are checked against. Views use the types of `specNames.ts`, which know the names. */
export type AnyVariant = Variant<string>;
export type AnyComponent = { readonly [variant: string]: AnyVariant | undefined };
