import type { SpecBox } from "../spec/specBox";
import { alpha, mix } from "./colorMath";
import type { Skin } from "./families";
import type { Theme } from "./theme";

/*
 * Where the two skins differ in more than the measurements that a component spec can hold. Colours
 * come out resolved.
 */

/** The icon and its size on an empty page and on one that failed to load. */
export const STATE_ICON = {
  empty: { name: "tray", size: 26 },
  error: { name: "warn", size: 24 },
} as const;

/** The colour of the status bar's clock and icons. */
export const statusBarStyle = (theme: Theme) => (theme.dark ? "light" : "dark");

export function needsTagColors({ color, dark }: Theme, tone?: "danger") {
  if (tone === "danger") return { fg: color.dangerText, bg: alpha(color.dangerText, 0.11) };
  if (dark) return { fg: color.infoDot, bg: alpha(color.infoDot, 0.16) };
  return { fg: color.accentText, bg: alpha(color.accent, 0.11) };
}

const primary = ({ m3, color }: Theme) => m3?.primary ?? color.accentText;

export type BlockKind = "filled" | "secondary" | "outline" | "danger";

export type BlockButtonLook = {
  height: number;
  radius: number;
  paddingX: number;
  fontSize: number;
  fontWeight: "500" | "600";
  lineHeight?: number;
  letterSpacing?: number;
  borderWidth: number;
  borderColor?: string;
  bg?: string;
  shadow?: string;
  fg: string;
  /** Only in the skin without a ripple. */
  pressedBg?: string;
};

export function blockButtonLook(theme: Theme, kind: BlockKind): BlockButtonLook {
  return theme.skin === "ios" ? iosBlockButton(theme, kind) : androidBlockButton(theme, kind);
}

function iosBlockButton({ color, glass, dark }: Theme, kind: BlockKind): BlockButtonLook {
  const shape = {
    height: 48,
    radius: 24,
    paddingX: 16,
    fontSize: 15.5,
    fontWeight: "600",
    borderWidth: 0,
    shadow: dark ? undefined : "0px 1px 3px 0px #0000000f",
  } as const;
  const surface = {
    bg: glass?.glass ?? color.fill,
    pressedBg: glass?.glassActive ?? color.fillHover,
  };
  switch (kind) {
    case "filled":
      return { ...shape, bg: color.accent, fg: color.onAccent, pressedBg: color.accentHover };
    case "secondary":
      return { ...shape, ...surface, fg: color.textHeading };
    case "outline":
      return {
        ...shape,
        shadow: `0px 0px 0px 1px inset ${color.borderStrong}`,
        fg: color.textHeading,
        pressedBg: color.fillSubtle,
      };
    case "danger":
      return { ...shape, ...surface, fg: glass?.destructive ?? color.dangerText };
  }
}

function androidBlockButton(theme: Theme, kind: BlockKind): BlockButtonLook {
  const { color, m3 } = theme;
  const shape = {
    height: 40,
    radius: 999,
    paddingX: 24,
    fontSize: 14,
    fontWeight: "500",
    lineHeight: 20,
    letterSpacing: 0.1,
    borderWidth: 0,
  } as const;
  const tonal = m3?.secondary ?? color.fill;
  switch (kind) {
    case "filled":
      return { ...shape, bg: primary(theme), fg: m3?.onPrimary ?? color.onAccent };
    case "secondary":
      return { ...shape, bg: tonal, fg: primary(theme) };
    case "outline":
      return {
        ...shape,
        borderWidth: 1,
        borderColor: m3?.outline ?? color.borderStrong,
        fg: primary(theme),
      };
    case "danger":
      return { ...shape, bg: tonal, fg: color.dangerText };
  }
}

/** The ios skin draws the outline of its buttons as a shadow. */
export function iosRingShadow({ skin, color }: Theme, variant: string): string | undefined {
  if (skin !== "ios") return undefined;
  const ring = variant === "outline" ? "0px 0px 0px 1px inset" : "0px 0px 0px 0.5px";
  return `${ring} ${color.borderStrong}`;
}

export function radioLook(theme: Theme, selected: boolean) {
  const tint = selected ? primary(theme) : undefined;
  return { size: 20, stroke: 2, dot: 10, ring: tint ?? theme.color.textSecondary, fill: tint };
}

export const sheetHeaderLayout = (skin: Skin) =>
  skin === "ios"
    ? ({ closeSide: "left", titleAlign: "center", closeIcon: 21 } as const)
    : ({ closeSide: "right", titleAlign: "left", closeIcon: 24 } as const);

/** The count and the action at the end of a group's label. */
export const groupTrailingLook = ({ color }: Theme) => ({
  countSize: 12.5,
  countColor: color.textQuaternary,
  actionColor: color.accentText,
  actionSize: 30,
  actionPressed: color.fill,
});

/** The ios skin's menus; elsewhere the spec has their surface. */
export function menuSurface({ skin, dark, color }: Theme) {
  if (skin !== "ios") return undefined;
  return {
    bg: alpha(dark ? mix(color.surface, "#ffffff", 0.88) : color.surface, 0.96),
    shadow: `0px 18px 50px 0px #00000033, 0px 0px 0px 0.5px ${color.borderStrong}`,
  };
}

export const pickerShadow = ({ skin, color, shadow }: Theme) =>
  skin === "ios"
    ? `0px 16px 38px 0px ${alpha(color.scrim, 0.28)}`
    : (shadow.m3High ?? shadow.overlay);

export type ToastLook = {
  placement: "top" | "bottom";
  /** Above the safe area's edge. */
  bottom: number;
  inset: number;
  shadow?: string;
  lines?: number;
};

export const toastLook = ({ skin, color, shadow }: Theme): ToastLook =>
  skin === "ios"
    ? {
        placement: "top",
        bottom: 0,
        inset: 0,
        shadow: `${shadow.glass}, 0px 0px 0px 0.5px ${color.borderStrong}`,
        lines: 1,
      }
    : { placement: "bottom", bottom: 152, inset: 16 };

/** What a small chip changes of its variant: a round one stays round. */
export function chipSizeLook(root: SpecBox, size: string | undefined) {
  if (size !== "sm") return undefined;
  return {
    height: 30,
    width: root.w ? 30 : undefined,
    borderRadius: root.h && root.radius === root.h / 2 ? 15 : undefined,
    fontSize: 12.5,
  };
}
