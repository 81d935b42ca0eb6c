import type { TextStyle } from "react-native";

export const PLUS_COLORS = { markEdge: "#ffffff40" };

/** What the plan's banner writes; the screen adds the colour. */
export const PLUS_TEXT = {
  bannerTitle: { fontSize: 17, fontWeight: "700" },
  bannerSub: { fontSize: 13.5 },
} as const satisfies Record<string, TextStyle>;
