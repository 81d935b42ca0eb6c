/*
 * Draws the size of the cloud computer, with processor and memory side by side and storage
 * beneath. When the usage is known, storage reads as used of total and gets a progress bar;
 * otherwise the bare disk size stands there without one. Figure sets a value with its unit, and a
 * dash stands for a size that is undefined.
 */
import { StyleSheet, Text, View } from "react-native";
import { Group, ProgressBar, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { StorageUsage } from "./adminAccess";

type SpecsCardProps = {
  cpu: number | undefined;
  /** In GB, as the disk. */
  ram: number | undefined;
  /**
   * Shown only while storage is null. When undefined it gives a dash without a unit, whereas cpu
   * and ram keep theirs.
   */
  disk: number | undefined;
  /**
   * Null when the usage isn't known, as storageUsage returns it for a total of 0. Its ratio fills
   * the bar and its warn sets the tone.
   */
  storage: StorageUsage | null;
};

/** How large the cloud computer is, and how full. */
export function SpecsCard({ cpu, ram, disk, storage }: SpecsCardProps) {
  const { t } = useT();
  return (
    <Group>
      <View role="group" aria-label={t("Configuration")} style={styles.card}>
        <View style={styles.line}>
          <View style={styles.cell}>
            <Figure label="CPU" value={cpu ?? "—"} unit="vCPU" />
          </View>
          <View style={styles.cell}>
            <Figure label={t("Memory")} value={ram ?? "—"} unit="GB" />
          </View>
        </View>
        {storage ? (
          <Figure label={t("Storage")} value={storage.used} unit={`/ ${storage.total} GB`} />
        ) : (
          <Figure label={t("Storage")} value={disk ?? "—"} unit={disk ? "GB" : ""} />
        )}
        {storage ? (
          <View style={styles.meter}>
            <ProgressBar
              label={t("Storage")}
              value={storage.ratio}
              tone={storage.warn ? "warn" : undefined}
            />
          </View>
        ) : null}
      </View>
    </Group>
  );
}

/**
 * The unit is nested in the value's text, so both share a baseline. The space is added only before
 * a real unit: 3.2 with "/ 40 GB" reads "3.2 / 40 GB".
 */
function Figure({ label, value, unit }: { label: string; value: number | string; unit: string }) {
  const { color } = useTheme();
  return (
    <View style={styles.figure}>
      <Text style={[styles.label, { color: color.textTertiary }]}>{label}</Text>
      <Text style={[styles.value, { color: color.textHeading }]}>
        {value}
        <Text style={[styles.unit, { color: color.textSecondary }]}>{unit ? ` ${unit}` : ""}</Text>
      </Text>
    </View>
  );
}

/**
 * A basis of 0 with equal growth gives both cells half the row, whatever they hold. The meter's
 * margin of -6 narrows the card's gap of 16 to 10, which ties the bar to its figure.
 */
const styles = StyleSheet.create({
  card: { padding: 16, gap: 16 },
  line: { flexDirection: "row", gap: 16 },
  cell: { flexGrow: 1, flexBasis: 0 },
  figure: { gap: 2 },
  label: { fontSize: 13 },
  value: { fontSize: 22, fontWeight: "600", fontVariant: ["tabular-nums"] },
  unit: { fontSize: 14, fontWeight: "400" },
  // A row, whose width the bar fills.
  meter: { flexDirection: "row", marginTop: -6 },
});
