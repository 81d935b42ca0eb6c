import { ScrollView, StyleSheet } from "react-native";
import { ChoiceChips, useMetrics } from "@/design";
import { useT } from "@/i18n/useT";
import { localTarget } from "../../session/addresses";
import type { Ports } from "./ports";

type Props = {
  ports: Ports | undefined;
  /** The address that is open. */
  target: string | undefined;
  onChoose: (port: number) => void;
};

/** Which of several dev servers shows. */
export function PortTabs({ ports = [], target, onChoose }: Props) {
  const { t } = useT();
  const { pageX } = useMetrics();
  if (ports.length < 2) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={{ paddingHorizontal: pageX, paddingBottom: 8 }}
    >
      <ChoiceChips
        label={t("Ports")}
        items={ports.map(({ port, name, process }) => ({
          value: port,
          label: name || process || `:${port}`,
        }))}
        value={localTarget(target)?.port}
        onChange={onChoose}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ row: { flexGrow: 0, flexShrink: 0 } });
