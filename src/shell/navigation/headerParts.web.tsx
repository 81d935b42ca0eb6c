import { useNavigation } from "@/common/navigation/useNavigation";
import { BackArrow, IconButton, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { HeaderParts } from "./headerPartsPort";

/** React Navigation's own button is labelled in English only. */
function BackButton() {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  return (
    <IconButton
      label={t("Back")}
      onPress={() => navigation.goBack()}
      icon={<BackArrow color={color.textPrimary} />}
    />
  );
}

/** The font of every other text. */
const font = (fontWeight: "400" | "500" | "600" | "700") => ({ fontFamily: "System", fontWeight });

export const headerParts: HeaderParts = {
  fonts: { regular: font("400"), medium: font("500"), bold: font("600"), heavy: font("700") },
  options: {
    headerLeft: ({ canGoBack }) => (canGoBack ? <BackButton /> : null),
    // Only the browser's header knows them, so the stack's types don't.
    ...({
      headerLeftContainerStyle: { paddingStart: 4 },
      // A long title gives way to the buttons after it.
      headerTitleContainerStyle: { flexShrink: 1 },
      headerRightContainerStyle: { paddingEnd: 16, minWidth: "min-content" },
    } as object),
  },
};
