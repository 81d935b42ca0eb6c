import { useIsFocused } from "@react-navigation/native";
import { Back, BackArrow, IconButton, useBack, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/**
 * Leads from an inner page of a sheet to its first. While it is mounted, the phone's back button
 * does the same.
 */
export function SheetBack({ onBack }: { onBack: () => void }) {
  const { color, skin } = useTheme();
  const { t } = useT();
  // Not while another screen lies above: Back means that one.
  const focused = useIsFocused();
  useBack(() => {
    onBack();
    return true;
  }, focused);
  const Glyph = skin === "ios" ? Back : BackArrow;
  return (
    <IconButton label={t("Back")} icon={<Glyph color={color.textHeading} />} onPress={onBack} />
  );
}
