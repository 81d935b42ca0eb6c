/*
 * A header button with a themed arrow and the translated label "Back"; pressing it calls goBack on
 * the navigation that its hook returns.
 */
import { useNavigation } from "@/common/navigation/useNavigation";
import { BackArrow, IconButton, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** For the headers that have none of the system's. */
export function BackButton() {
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
