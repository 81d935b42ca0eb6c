/*
 * Draws the pressable card that sums up a Plus plan: its name, a line on the cloud computer and,
 * once the plan is ready, a warning if the model quota is used up. The state of the view decides
 * the middle line: a warning for failed, a spinner for provisioning, a live dot with the region
 * otherwise. Both warnings go through WarningLine, so they look alike.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { shortDate } from "@/common/format/times";
import {
  boxStyle,
  Chevron,
  Icon,
  LiveDot,
  PLUS_TEXT,
  PlusMark,
  PressableCard,
  pick,
  Spinner,
  Tag,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { type PlusView, plusReady, SETUP_FAILED } from "./plusView";

type Props = {
  /** Nothing while it loads. */
  view: PlusView | undefined;
  onPress: () => void;
};

/** How the plan stands, for somebody who has it. It goes by the plan alone and doesn't ask the cloud computer. */
export function PlusBanner({ view, onPress }: Props) {
  const theme = useTheme();
  const { color } = theme;
  const { t } = useT();
  const { root } = pick(useSpec("plus-banner"), "on");
  // Stands after the hooks, because React needs the same hooks in the same order on every render,
  // and the view may arrive on a later one.
  if (!view || view.state === "none") return null;

  const box = [styles.row, boxStyle(root, theme, { margin: true })];
  // A state that is neither failed nor provisioning is told as online, so a new state would read
  // that way too until it gets a branch of its own.
  const settingUp = view.state === "provisioning";

  return (
    <PressableCard label="Plus" onPress={onPress} style={box}>
      <PlusMark size={40} />
      <View style={styles.lines}>
        <View style={styles.row}>
          <Text
            numberOfLines={1}
            style={[styles.shrinking, PLUS_TEXT.bannerTitle, { color: color.textHeading }]}
          >
            {view.planName}
          </Text>
          {view.state === "desktop" ? <Tag tone="neutral" label={t("via desktop")} /> : null}
        </View>
        {view.state === "failed" ? (
          <WarningLine>{t(SETUP_FAILED)}</WarningLine>
        ) : (
          <View style={styles.row}>
            <View style={styles.mark}>
              {settingUp ? <Spinner size={11} /> : <LiveDot tone="ok" />}
            </View>
            <Text
              numberOfLines={1}
              style={[styles.shrinking, PLUS_TEXT.bannerSub, { color: color.textTertiary }]}
            >
              {settingUp
                ? t("Setting up your cloud computer…")
                : [t("Cloud computer online"), view.region].filter(Boolean).join(" · ")}
            </Text>
          </View>
        )}
        {plusReady(view) && view.quota === "out" ? <UsedUp resetsAt={view.quotaResetsAt} /> : null}
      </View>
      <Chevron size={14} color={color.textQuaternary} />
    </PressableCard>
  );
}

/**
 * Without a reset time the sentence ends after the first part; with one it goes on, as in "Model
 * quota used up · resets Mar 9".
 */
function UsedUp({ resetsAt }: { resetsAt: string | undefined }) {
  const translator = useT();
  const { t } = translator;
  return (
    <WarningLine>
      {t("Model quota used up")}
      {resetsAt ? ` · ${t("resets")} ${shortDate(resetsAt, translator)}` : null}
    </WarningLine>
  );
}

/**
 * The icon sits in the same slot as the spinner and the dot. Unlike the status line, this text has
 * no line limit, so a long warning wraps instead of being cut.
 */
function WarningLine({ children }: { children: ReactNode }) {
  const { color } = useTheme();
  return (
    <View style={styles.row}>
      <View style={styles.mark}>
        <Icon name="warn" size={13} color={color.warningText} />
      </View>
      <Text style={[styles.shrinking, PLUS_TEXT.bannerSub, { color: color.warningText }]}>
        {children}
      </Text>
    </View>
  );
}

/**
 * A shrinking text gives way to its neighbours: a long plan name is cut before it pushes the tag
 * out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 6 },
  // The texts behind marks of different widths begin on one edge.
  mark: { width: 13, alignItems: "center" },
  lines: { flex: 1, minWidth: 0, gap: 3 },
  shrinking: { flexShrink: 1 },
});
