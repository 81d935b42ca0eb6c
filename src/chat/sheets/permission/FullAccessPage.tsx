import { StyleSheet, Text, View } from "react-native";
import { localizeWhere, PERMISSION_RISKS } from "@/common/format/permissionModes";
import {
  Button,
  ButtonRow,
  boxStyle,
  Icon,
  Pressable,
  pick,
  rippleOf,
  textStyle,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { MsPage } from "../MsPage";
import { LearnMore } from "./LearnMore";

type Props = { local: boolean; applying: boolean; onCancel: () => void; onConfirm: () => void };

const LEAD = textKey(
  "The agent will be able to run commands, use the internet, and create and edit any file in the cloud environment without asking you. This includes but is not limited to:",
);

/** Asks before an agent is let loose on a machine of the user's own. */
export function FullAccessPage({ local, applying, onCancel, onConfirm }: Props) {
  const { color, type } = useTheme();
  const { t } = useT();
  return (
    <MsPage takesEffect>
      <View style={styles.page}>
        <View style={styles.heading}>
          <Icon name="shield-full" size={22} color={color.permissionWarning} />
          <Text role="heading" style={[type.body, styles.title, { color: color.textHeading }]}>
            {t("Turn on full access?")}
          </Text>
        </View>
        <Text style={type.alertBody}>{t(localizeWhere(LEAD, local))}</Text>
        {PERMISSION_RISKS.map(({ icon, title, description }) => (
          <View key={title} style={styles.risk}>
            <Icon name={icon} size={21} color={color.textSecondary} />
            <View style={styles.texts}>
              <Text style={[type.alertBody, styles.riskTitle, { color: color.textPrimary }]}>
                {t(title)}
              </Text>
              <Text style={type.alertBody}>{t(localizeWhere(description, local))}</Text>
            </View>
          </View>
        ))}
        <Text style={type.alertBody}>
          {t(
            "This comes with risks like loss or exposure of sensitive data and prompt injection. You can turn it off any time.",
          )}{" "}
          <LearnMore inline />
        </Text>
        <ButtonRow>
          <Button variant="secondary" title={t("Cancel")} onPress={onCancel} />
          <WarningButton title={t("Confirm")} disabled={applying} onPress={onConfirm} />
        </ButtonRow>
      </View>
    </MsPage>
  );
}

type WarningButtonProps = { title: string; disabled: boolean; onPress: () => void };

function WarningButton({ title, disabled, onPress }: WarningButtonProps) {
  const theme = useTheme();
  const { permissionWarning, permissionWarningBg } = theme.color;
  const { root } = pick(useSpec("button"), "secondary");
  return (
    <Pressable
      role="button"
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      ripple={rippleOf(theme, permissionWarning)}
      hitSlop={touchSlop(theme, { h: root.h })}
      style={[
        boxStyle(root, theme, { size: "h" }),
        styles.button,
        { backgroundColor: permissionWarningBg },
        disabled && styles.dimmed,
      ]}
    >
      <Icon name="shield-full" size={18} color={permissionWarning} />
      <Text style={[textStyle(root.text, theme), { color: permissionWarning }]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { gap: 12 },
  heading: { flexDirection: "row", alignItems: "center", gap: 12 },
  title: { flexShrink: 1, fontWeight: "600" },
  risk: { flexDirection: "row", gap: 13 },
  texts: { flex: 1 },
  riskTitle: { fontWeight: "500" },
  button: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    borderWidth: 0,
    overflow: "hidden",
  },
  dimmed: { opacity: 0.5 },
});
