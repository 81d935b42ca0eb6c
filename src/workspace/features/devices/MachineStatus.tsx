import { StyleSheet, View } from "react-native";
import type { Machine } from "@/core/contract/machine";
import { LiveDot, Mono } from "@/design";
import { useT } from "@/i18n/useT";
import { machineOnline, machineStatusKey } from "../model/machines";

/** At the end of a device's row: whether it is there. */
export function MachineStatus({ machine }: { machine: Machine }) {
  const { t } = useT();
  return (
    <View style={styles.line}>
      <LiveDot tone={machineOnline(machine) ? "ok" : "off"} />
      <Mono>{t(machineStatusKey(machine))}</Mono>
    </View>
  );
}

const styles = StyleSheet.create({ line: { flexDirection: "row", alignItems: "center", gap: 6 } });
