import { View } from "react-native";
import { Check, picture, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** Marks the row that is chosen now. */
export function Tick() {
  const { t } = useT();
  const { color } = useTheme();
  return (
    <View {...picture(t("Selected"))}>
      <Check color={color.accentText} />
    </View>
  );
}
