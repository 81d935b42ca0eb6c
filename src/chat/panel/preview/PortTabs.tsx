import { ScrollView, StyleSheet } from "react-native";
import type { PreviewPort } from "@/core/contract/preview";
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

const nameOf = ({ port, name, process }: PreviewPort) => name || process || `:${port}`;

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
        items={ports.map((server) => {
          const name = nameOf(server);
          const isShared = ports.some((other) => other !== server && nameOf(other) === name);
          return { value: server.port, label: isShared ? `${name} :${server.port}` : name };
        })}
        value={localTarget(target)?.port}
        onChange={onChoose}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ row: { flexGrow: 0, flexShrink: 0 } });
