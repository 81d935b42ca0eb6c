import { StyleSheet, View } from "react-native";
import { formatTime } from "@/common/format/times";
import { useNavigation } from "@/common/navigation/useNavigation";
import { TrailingLink } from "@/common/views/rowParts";
import { confirmAlert, Icon, IconButton, Row, Spinner, Switch, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { vmAdmSub, vmAdmSwitchValue } from "./adminAccess";
import { useAdminApply } from "./useAdminApply";
import type { Cloud, useCloud } from "./useCloud";

type AdminAccessRowProps = { cloud: ReturnType<typeof useCloud>; held: Cloud };

/** Whether the agent has admin rights, and what the computer makes of a change. */
export function AdminAccessRow({ cloud, held }: AdminAccessRowProps) {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  const { enabled, state, saving, save } = useAdminApply(cloud, held);
  const reportedAt = formatTime(held.env?.vm_admin_reported_at);
  const settled = state === "on" || state === "off";

  function toggle(on: boolean) {
    // The sheet tells what it means, and saves it.
    if (on) navigation.navigate("AdminRisk", { mode: "enable" });
    else save(false);
  }

  function explain() {
    void confirmAlert({
      title: t("Admin access"),
      message: t(
        "Lets your agent install software and change system settings on the cloud computer. On by default.",
      ),
      confirm: t("OK"),
      cancel: null,
    });
  }

  return (
    <Row
      title={t("Admin access")}
      sub={
        settled && reportedAt
          ? `${t(vmAdmSub(state))} · ${t("Reported")} ${reportedAt}`
          : t(vmAdmSub(state))
      }
      subTone={SUB_TONES[state]}
      trailing={
        <View style={styles.controls}>
          {state === "failed" ? (
            <TrailingLink title={t("Retry")} onPress={() => save(enabled)} />
          ) : null}
          {state === "applying" ? <Spinner size={12} /> : null}
          <IconButton
            label={t("About admin access")}
            icon={<Icon name="info" size={18} color={color.textTertiary} />}
            onPress={explain}
          />
          <Switch
            key={String(enabled)}
            label={t("Admin access")}
            value={vmAdmSwitchValue(enabled, saving)}
            disabled={saving !== null || state === "applying"}
            onValueChange={toggle}
          />
        </View>
      }
    />
  );
}

const SUB_TONES: Readonly<Record<string, "danger" | "warning">> = {
  failed: "danger",
  unsupported: "warning",
};

const styles = StyleSheet.create({
  controls: { flexDirection: "row", alignItems: "center", gap: 4 },
});
