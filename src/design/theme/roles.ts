import { colors } from "./colors";
import { byFamily, column } from "./families";

/** Surface tones from lowest to highest, the tonal fill and the outline. Columns as in the colour tokens. */
// biome-ignore format: one role a row
const MATERIAL = {
  low: ["#f8f9f9", "#21242a", "#f5f5f2", "#1b2120", "#f7f6f8", "#25222c"],
  container: ["#f2f2f3", "#272a30", "#eeeeeb", "#212726", "#f1eff2", "#2b2832"],
  high: ["#ebecec", "#2f3238", "#e7e7e4", "#2a302f", "#eae9ec", "#33303a"],
  highest: ["#e3e3e4", "#373a40", "#dddedb", "#333837", "#e2e1e4", "#3b3842"],
  secondary: ["#e1e6ef", "#424956", "#dde4e0", "#374642", "#e7e2ec", "#4a4455"],
  outline: ["#91969f", "#7c828d", "#898f8b", "#828a86", "#958f9b", "#88818f"],
} as const;

/** Material 3 colour roles, which the android skin adds to the tokens. */
export const m3 = byFamily((family, mode) => {
  const color = colors.android[family][mode];
  return {
    ...column(MATERIAL, family, mode),
    primary: color.accentText,
    onPrimary: color.surface,
    background: color.window,
  };
});

export type M3Role = keyof (typeof m3)["midnight"]["light"];

/** The roles of translucent surfaces that don't depend on the family: light, dark. */
// biome-ignore format: one role a row
const TRANSLUCENT = {
  edge: ["#00000014", "#ffffff14"],
  surfaceEdge: ["#00000014", "#ffffff21"],
  drop: ["#0000000f", "#00000000"],
  shadow: ["#1919231f", "#00000061"],
  highlight: ["#3c3c4317", "#ebebf521"],
  separator: ["#3c3c4326", "#ebebf529"],
  selection: ["#0000001a", "#ffffff25"],
  lens: ["#00000008", "#ffffff0e"],
  lensDrop: ["#0000001c", "#00000000"],
  rail: ["#0000001a", "#ffffff1a"],
  ring: ["#00000066", "#ffffff80"],
  track: ["#3b3b424d", "#ebebf54d"],
  segmentTrack: ["#7676801f", "#00000000"],
  segmentThumb: ["#ffffff", "#ebebf54d"],
  segmentLens: ["#00000008", "#00000000"],
} as const;

type TranslucentRole = keyof typeof TRANSLUCENT;

/** Roles of translucent surfaces, which the ios skin adds to the tokens. */
export const glass = byFamily((family, mode) => {
  const color = colors.ios[family][mode];
  const shared = Object.fromEntries(
    Object.entries(TRANSLUCENT).map(([role, [light, dark]]) => [
      role,
      mode === "dark" ? dark : light,
    ]),
  ) as Record<TranslucentRole, string>;
  const surface = color.surface.slice(0, 7);
  return {
    ...shared,
    glass: `${surface}b8`,
    glassActive: color.fillHover,
    glassSurface: `${surface}f0`,
    foreground: color.textHeading,
    muted: color.textTertiary,
    fill: color.accent,
    on: color.accent,
    destructive: color.dangerText,
    segmentLabel: color.textHeading,
  };
});

export type GlassRole = keyof (typeof glass)["midnight"]["light"];
