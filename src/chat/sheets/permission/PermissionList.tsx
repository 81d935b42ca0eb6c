import { StyleSheet, Text, View } from "react-native";
import {
  cappedOut,
  localizeWhere,
  PERMISSION_MODES,
  type PermissionEntry,
} from "@/common/format/permissionModes";
import type { PermissionMode } from "@/core/contract/values/sessions";
import {
  alpha,
  Check,
  Icon,
  Pressable,
  rippleOf,
  useMetrics,
  useShownChoice,
  useTheme,
  wrappedText,
} from "@/design";
import { useT } from "@/i18n/useT";
import { pressedBg } from "../../parts/pressedBg";
import { MsPage } from "../MsPage";
import { LearnMore } from "./LearnMore";

type Props = {
  current: PermissionMode | undefined;
  local: boolean;
  cap: string | undefined;
  applying: boolean;
  onChoose: (mode: PermissionMode) => void;
};

const ICON = 22;

export function PermissionList(props: Props) {
  const { color, type } = useTheme();
  const { t } = useT();
  const heading = t("How should agent actions be approved?");
  return (
    <MsPage takesEffect>
      <Text role="heading" style={[type.body, styles.heading, { color: color.textHeading }]}>
        {heading}
      </Text>
      <LearnMore />
      <View role="radiogroup" aria-label={heading} style={styles.modes}>
        {PERMISSION_MODES.map((entry) => (
          <ModeRow key={entry.value} entry={entry} {...props} />
        ))}
      </View>
    </MsPage>
  );
}

function ModeRow({ entry, current, local, cap, ...props }: Props & { entry: PermissionEntry }) {
  const theme = useTheme();
  const { color, type } = theme;
  const { cardRadius } = useMetrics();
  const { t } = useT();
  const checked = entry.value === current;
  const row = useShownChoice(checked);
  const full = entry.value === "full";
  const capped = cappedOut(entry.value, cap);
  const disabled = capped || props.applying;

  const chosen = full
    ? {
        ink: color.permissionWarning,
        ground: color.permissionWarningBg,
        edge: alpha(color.permissionWarning, 0.22),
      }
    : { ink: color.textHeading, ground: color.fillHover, edge: "transparent" };
  const ink = checked ? chosen.ink : color.textSecondary;
  // The line beneath says why the mode can't be chosen, so it stays readable.
  const faded = capped && styles.faded;

  return (
    <Pressable
      ref={row}
      role="radio"
      aria-checked={checked}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => props.onChoose(entry.value)}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [
        styles.row,
        { borderRadius: cardRadius },
        pressedBg(theme, pressed),
        checked && { backgroundColor: chosen.ground, borderColor: chosen.edge },
      ]}
    >
      <View style={[styles.icon, faded]}>
        <Icon name={entry.icon} size={ICON} color={ink} />
      </View>
      <View style={styles.texts}>
        <View style={[styles.titleLine, faded]}>
          <Text style={[type.body, styles.title, { color: ink }]}>{t(entry.title)}</Text>
          {full && !local ? (
            <View style={[styles.badge, { borderColor: alpha(ink, 0.28) }]}>
              <Text style={[type.caption, styles.title, { color: ink }]}>{t("Cloud default")}</Text>
            </View>
          ) : null}
        </View>
        <Text style={[wrappedText, type.alertBody, { color: ink }]}>
          {capped
            ? t("Limited by the machine’s policy")
            : t(localizeWhere(entry.description, local))}
        </Text>
      </View>
      <View style={[styles.check, faded]}>{checked ? <Check color={ink} /> : null}</View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  heading: { marginTop: 4, fontWeight: "600" },
  modes: { marginTop: 12, gap: 4 },
  row: {
    flexDirection: "row",
    paddingVertical: 11,
    paddingHorizontal: 15,
    borderWidth: 1,
    borderColor: "transparent",
    overflow: "hidden",
  },
  icon: { height: 24, justifyContent: "center" },
  texts: { flex: 1, gap: 2, marginLeft: 16, marginRight: 12 },
  titleLine: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 8 },
  title: { fontWeight: "500" },
  badge: {
    minHeight: 20,
    justifyContent: "center",
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 10,
  },
  // Takes its width in every row, so that no text rewraps when the check mark moves.
  check: { width: 18, justifyContent: "center" },
  faded: { opacity: 0.45 },
});
