import { StyleSheet, View } from "react-native";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Caption, Group, Icon, Inset, Mono, Row, Screen, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { CAPABILITIES, type Capability, capabilityNumber } from "./model/capabilities";

/** All that the cloud can do, with a way to each. */
export function CapabilitiesScreen() {
  const { t } = useT();
  const { color } = useTheme();
  useModalHeader();
  return (
    <Screen grouped>
      <Inset gap style={styles.intro}>
        <Icon name="sparkles" size={22} color={color.accentText} />
        <Caption tone="secondary">
          {t(
            "A compact view of the Tavrel capability set. Each row maps to a touch-ready flow in the desktop source prototype.",
          )}
        </Caption>
      </Inset>
      <Group variant="plain" label={t("Capability groups")}>
        {CAPABILITIES.map((capability, index) => (
          <CapabilityRow
            key={capability.scene}
            capability={capability}
            number={capabilityNumber(index)}
          />
        ))}
      </Group>
    </Screen>
  );
}

type CapabilityRowProps = { capability: Capability; number: string };

function CapabilityRow({
  capability: { title, detail, icon, target },
  number,
}: CapabilityRowProps) {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  const open = () => {
    if (target.kind === "route") navigation.navigate(target.name);
    else navigation.navigate("WorkspaceFeature", { featureId: target.featureId });
  };
  return (
    <Row
      variant="plain"
      icon={
        <View style={styles.mark}>
          <Mono>{number}</Mono>
          <Icon name={icon} size={19} color={color.textPrimary} />
        </View>
      }
      iconSlot={MARK_WIDTH}
      title={t(title)}
      sub={t(detail)}
      onPress={open}
    />
  );
}

const MARK_WIDTH = 50;

const styles = StyleSheet.create({
  intro: { paddingTop: 8 },
  mark: {
    width: MARK_WIDTH,
    // With the row's padding 62, also where the text takes two lines only.
    minHeight: 42,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
  },
});
