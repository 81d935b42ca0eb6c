/*
 * Renders up to two rows of today's figures, sessions and models, the second followed by the
 * vendors' marks. `UsageStats` picks the wording by language and number and leaves `{n}` in the
 * text. `Stat` splits the text there and sets the number between the parts in its own style, so
 * each language can place the number where its sentence needs it.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Icon, type IconName, pick, useShellSpec, useSpec, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { useT } from "@/i18n/useT";
import type { TodaysUsage } from "./useUsageToday";
import { VendorLogos } from "./VendorLogos";

/** How many sessions took part today, as soon as that is known, and how many models. */
export function UsageStats({ usage, sessions }: { usage: TodaysUsage; sessions?: number }) {
  const theme = useTheme();
  const { zhEn } = useT();
  const { statsGap, statsTop } = useShellSpec().usage;
  // `UsageCard` takes its box from the same `plate` root, so `ground` below follows the colour
  // that the marks lie on.
  const { background } = pick(useSpec("home-today"), "plate").root;
  const { models, marks } = usage;
  // Built even while `sessions` is undefined, hence the 0, but its row is left out then. A known 0
  // does get a row.
  const engaged = zhEn({
    zh: "参与 {n} 个会话",
    en: counted(sessions ?? 0, "Engaged {n} session", "Engaged {n} sessions"),
  });
  const called = zhEn({
    zh: "调用 {n} 个模型",
    en: counted(models, "Called {n} model", "Called {n} models"),
  });
  // `VendorLogos` outlines each mark in this colour, which sets overlapping ones apart.
  const ground = theme.resolve(background) ?? theme.color.fillSubtle;
  return (
    <View style={{ gap: statsGap, marginTop: statsTop }}>
      {sessions === undefined ? null : <Stat icon="bubble" text={engaged} n={sessions} />}
      <Stat icon="gauge" text={called} n={models}>
        {marks.length > 0 ? <VendorLogos marks={marks} ring={ground} /> : null}
      </Stat>
    </View>
  );
}

type StatProps = {
  icon: IconName;
  /** With "{n}" where the number stands out. */
  text: string;
  n: number;
  children?: ReactNode;
};

function Stat({ icon, text, n, children }: StatProps) {
  const { color, dark } = useTheme();
  const { stat, statIc, statIcRadius, statIcon } = useShellSpec().usage;
  const { h, gap } = pick(useSpec("home-today"), "stat").root;
  // "Called {n} models" gives "Called " and " models". Without `{n}`, `after` would be undefined
  // and the number would end the line.
  const [before, after] = text.split("{n}");
  return (
    <View style={[styles.row, { minHeight: h, gap: typeof gap === "number" ? gap : 8 }]}>
      <View
        style={[
          styles.tile,
          { width: statIc, height: statIc, borderRadius: statIcRadius },
          dark
            ? { backgroundColor: color.fillStrong }
            : {
                backgroundColor: color.surface,
                borderWidth: StyleSheet.hairlineWidth,
                borderColor: color.separator,
              },
        ]}
      >
        <Icon name={icon} size={statIcon} color={color.textSecondary} />
      </View>
      <Text numberOfLines={1} style={[styles.text, { fontSize: stat, color: color.textSecondary }]}>
        {before}
        <Text style={[styles.number, { color: color.textHeading }]}>{n}</Text>
        {after}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  tile: { alignItems: "center", justifyContent: "center" },
  text: { flexShrink: 1 },
  number: { fontWeight: "600" },
});
