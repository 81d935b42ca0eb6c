const hex = (channel: number) =>
  Math.min(255, Math.max(0, Math.round(channel)))
    .toString(16)
    .padStart(2, "0");

/** Scales a colour's own opacity: half of a half is a quarter. Takes #rrggbb or #rrggbbaa. */
export function alpha(color: string, factor: number): string {
  const own = color.length >= 9 ? Number.parseInt(color.slice(7, 9), 16) : 255;
  return color.slice(0, 7) + hex(factor * own);
}

/** Keeps `weight` of a colour and fills up with white ("#ffffff" to the letter) or else black. */
export function mix(color: string, target: string, weight: number): string {
  const fill = target === "#ffffff" ? 255 : 0;
  const channels = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  return `#${channels.map((channel) => hex(channel * weight + fill * (1 - weight))).join("")}`;
}

/** The colour of a touch ripple: `soft` on controls and rows, `strong` in menus. */
export const ripple = (base: string, strength: "soft" | "strong" = "soft") =>
  base.slice(0, 7) + (strength === "soft" ? "1a" : "1f");
