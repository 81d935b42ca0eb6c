import { StyleSheet, Text } from "react-native";
import { siteLinks } from "@/config/siteLinks";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";

/** The link to the documentation: on a line of its own, or `inline` at the end of a paragraph. */
export function LearnMore({ inline }: { inline?: boolean }) {
  const { type } = useTheme();
  const { t } = useT();
  const { platform } = useServices();
  return (
    <Text
      role="link"
      onPress={() => platform.openExternal(siteLinks().docs)}
      style={[type.alertBody, styles.link, !inline && styles.alone]}
    >
      {t("Learn more")}
    </Text>
  );
}

const styles = StyleSheet.create({
  link: { textDecorationLine: "underline" },
  // A text has no hit slop: it takes padding for the finger, and the margins give the room back.
  alone: { alignSelf: "flex-start", paddingVertical: 14, marginVertical: -10 },
});
