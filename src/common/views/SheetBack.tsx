import { Back, BackArrow, IconButton, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useInnerBack } from "../navigation/useInnerBack";

/**
 * Leads from an inner page of a sheet to its first. While it is mounted, the phone's back button
 * does the same.
 */
export function SheetBack({ onBack }: { onBack: () => void }) {
  const { color, skin } = useTheme();
  const { t } = useT();
  useInnerBack(onBack);
  const Glyph = skin === "ios" ? Back : BackArrow;
  return (
    <IconButton label={t("Back")} icon={<Glyph color={color.textHeading} />} onPress={onBack} />
  );
}
