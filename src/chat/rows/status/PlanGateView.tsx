import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { CLOUD_UNAVAILABLE_KEY } from "@/data/plan/planError";
import { Button, boxStyle, Icon, pick, Spinner, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { ResultPill } from "../../parts/ResultPill";
import { gateUi } from "../../planGate/gateUi";
import type { PlanGateViewProps } from "../rowProps";

/** Beneath a message that the service holds for the plan: why it waits, and what can be done. */
export const PlanGateView = memo(function PlanGateView(props: PlanGateViewProps) {
  const { row, provisioning = false, env } = props;
  const theme = useTheme();
  const { t } = useT();
  const { text } = pick(useSpec("message"), "agent").root;
  const { margin } = pick(useSpec("markdown")).parts.paragraph ?? {};
  const { hide = false, canSwitch = false } = env ?? {};
  const { lead, tail } = gateUi(row, { hide, canSwitch, provisioning });
  if (tail === "done") {
    return <ResultPill ok icon="client-plus" label={t("Upgraded to Plus · starting")} />;
  }
  return (
    <>
      {lead === "unavailable" ? (
        <Text style={[textStyle(text, theme), boxStyle({ margin }, theme, { margin: true })]}>
          {tail === "switch"
            ? t(
                "The cloud host isn’t available right now. You can run this message on your own device instead — it starts in a new session, and this one stays as it is.",
              )
            : t(CLOUD_UNAVAILABLE_KEY)}
        </Text>
      ) : null}
      {tail === "provisioning" ? <SettingUp /> : null}
      {tail === "switch" ? (
        <Button
          variant="secondary"
          title={t("Run on my device")}
          icon={<Icon name="laptop" size={15} color={theme.color.accentText} />}
          onPress={() => env?.onSwitch(row.clientMsgId)}
          style={styles.button}
        />
      ) : null}
    </>
  );
});

function SettingUp() {
  const theme = useTheme();
  const { t } = useT();
  const { root, parts } = pick(useSpec("run-result"));
  return (
    <View style={[styles.pill, boxStyle(root, theme, { margin: true })]}>
      <Spinner size={14} />
      <Text numberOfLines={2} style={[styles.words, textStyle(parts.detail?.text, theme)]}>
        {t("Setting up your cloud computer · the task starts when it’s ready")}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  button: { alignSelf: "flex-start", marginTop: 4, marginBottom: 16 },
  pill: { flexDirection: "row", alignItems: "center", alignSelf: "flex-start", maxWidth: "100%" },
  words: { flexShrink: 1 },
});
