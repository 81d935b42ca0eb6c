import type { Skin } from "./families";

export const monoFont: Record<Skin, string> = { ios: "Menlo", android: "monospace" };
