import { StyleSheet, View } from "react-native";
import type { Machine } from "@/core/contract/machine";
import { isOnline } from "@/data/account/machines";
import { LiveDot, Mono } from "@/design";
import { useT } from "@/i18n/useT";
import { machineStatusKey } from "../model/machines";

/** At the end of a device's row: whether it is there. */
export function MachineStatus({ machine }: { machine: Machine }) {
  const { t } = useT();
  return (
    <View style={styles.line}>
      <LiveDot tone={isOnline(machine) ? "ok" : "off"} />
      <Mono>{t(machineStatusKey(machine))}</Mono>
    </View>
  );
}

const styles = StyleSheet.create({ line: { flexDirection: "row", alignItems: "center", gap: 6 } });
