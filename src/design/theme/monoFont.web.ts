import type { Skin } from "./families";

/** A browser may run where there is no Menlo. */
export const monoFont: Record<Skin, string> = { ios: "Menlo, monospace", android: "monospace" };
