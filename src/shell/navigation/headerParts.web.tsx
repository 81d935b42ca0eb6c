import { BackButton } from "./BackButton";
import type { HeaderParts } from "./headerPartsPort";

/** The font of every other text. */
const font = (fontWeight: "400" | "500" | "600" | "700") => ({ fontFamily: "System", fontWeight });

export const headerParts: HeaderParts = {
  fonts: { regular: font("400"), medium: font("500"), bold: font("600"), heavy: font("700") },
  options: {
    // React Navigation's own button is labelled in English only.
    headerLeft: ({ canGoBack }) => (canGoBack ? <BackButton /> : null),
    // Only the browser's header knows them, so the stack's types don't.
    ...({
      headerLeftContainerStyle: { paddingStart: 4 },
      // A long title gives way to the buttons after it.
      headerTitleContainerStyle: { flexShrink: 1 },
      headerRightContainerStyle: { paddingEnd: 4, minWidth: "min-content" },
    } as object),
  },
};
