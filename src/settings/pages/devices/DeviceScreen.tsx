import { StyleSheet, Text, View } from "react-native";
import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useAction } from "@/common/load/useAction";
import { useCall } from "@/common/load/useCall";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import type { Machine } from "@/core/contract/machine";
import { isOnline, osLabel } from "@/data/account/machines";
import { confirmAlert, Group, LiveDot, Row, Screen, showToast, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { IconTile } from "../../kit/heroMedia";
import { PageHero } from "../../kit/PageHero";
import { DangerAction } from "../../kit/pageFoot";
import { ToastPage } from "../../kit/ToastPage";
import { UnloadedPage } from "../../kit/UnloadedPage";
import { deviceIcon, deviceType, lastSeenLabel, splitMachines } from "./devices";

/** One of the user's own computers, on which the agent can work. */
export function DeviceScreen({ route }: ScreenProps<"Devices">) {
  const { t } = useT();
  const machineId = route.params?.machineId;
  const machines = useCall("machine.ListMachines", {});
  useReloadOnFocus(machines.reload);
  useModalHeader();
  if (!machines.data) return <UnloadedPage load={machines} />;
  const { local } = splitMachines(machines.data.machines);
  const device = machineId ? local.find((each) => each.machine_id === machineId) : local[0];
  return (
    <ToastPage>
      <Screen grouped>
        {device ? (
          <Device device={device} />
        ) : (
          <Group>
            <Row title={t("This device was disconnected")} />
          </Group>
        )}
      </Screen>
    </ToastPage>
  );
}

function Device({ device }: { device: Machine }) {
  const { t, zhEn } = useT();
  const now = useNow(MINUTE);
  const disconnect = useDisconnect(device);
  const os = osLabel(device);
  const online = isOnline(device);
  return (
    <>
      <PageHero
        media={<IconTile name={deviceIcon(device)} />}
        title={device.name}
        sub={<Presence online={online} />}
      />
      <Group
        footer={t(
          "The Tavrel works on this device through the desktop client. Working folders and permissions are set in the desktop client.",
        )}
      >
        <Row title={t("Type")} value={t(deviceType(device))} />
        {os ? <Row wraps title={t("Operating system")} value={os} monoValue /> : null}
        {device.client_version ? (
          <Row wraps title={t("Desktop client")} value={device.client_version} monoValue />
        ) : null}
        <Row
          title={t("Status")}
          value={online ? t("Connected") : zhEn(lastSeenLabel(device.last_seen_at, now))}
        />
      </Group>
      <DangerAction
        title={t("Disconnect device")}
        disabled={disconnect.underWay}
        onPress={disconnect.run}
      />
    </>
  );
}

function Presence({ online }: { online: boolean }) {
  const { t } = useT();
  const { color, fonts, type } = useTheme();
  return (
    <View style={styles.presence}>
      <LiveDot tone={online ? "ok" : "off"} />
      <Text style={[type.caption, { color: color.textTertiary, fontFamily: fonts.mono }]}>
        {online ? t("Online") : t("Offline")}
      </Text>
    </View>
  );
}

function useDisconnect({ machine_id, name = "" }: Machine) {
  const { t, tf } = useT();
  const { api } = useServices();
  const close = useCloseScreen();
  return useAction(
    async () => {
      const confirmed = await confirmAlert({
        title: tf("Disconnect {name}?", { name }),
        message: t(
          "The Tavrel can no longer work on this device. Sessions that use it keep their drafts and stop sending. Connect it again from the desktop client.",
        ),
        confirm: t("Disconnect"),
        destructive: true,
      });
      if (!confirmed) return;
      await api.call("machine.RevokeMachine", { machine_id, reason: "mobile settings" });
      showToast(tf("Disconnected {name}", { name }));
      return close();
    },
    { failed: t("Couldn’t disconnect. Try again.") },
  );
}

const styles = StyleSheet.create({
  presence: { flexDirection: "row", alignItems: "center", gap: 6 },
});
