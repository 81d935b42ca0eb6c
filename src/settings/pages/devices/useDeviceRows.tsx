import type { ReactElement } from "react";
import { useCall } from "@/common/load/useCall";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { Machine } from "@/core/contract/machine";
import { isOnline } from "@/data/account/machines";
import { Row, RowIcon } from "@/design";
import { useT } from "@/i18n/useT";
import { StatusValue } from "../../kit/rowValues";
import { cloudRowHidden } from "../../plan/plusGate";
import { type PlusView, SETUP_FAILED } from "../../plan/plusView";
import { deviceIcon, splitMachines } from "./devices";

type Openers = {
  onCloud: () => void;
  onDevice: (machineId: string) => void;
};

/** The cloud computer and the user's own computers, a row for each; possibly none. */
export function useDeviceRows(plus: PlusView | undefined, { onCloud, onDevice }: Openers) {
  const { t } = useT();
  const { data, reload } = useCall("machine.ListMachines", {});
  const settingUp = plus?.state === "provisioning";
  const hasFailed = plus?.state === "failed";
  useReloadOnFocus(reload);
  // The cloud computer appears when its setup ends.
  useReloadOnChange({ reload }, settingUp);

  const { cloud, local } = splitMachines(data?.machines);
  const status = (machine: Machine) =>
    isOnline(machine) ? (
      <StatusValue fixed label={t("Online")} />
    ) : (
      <StatusValue fixed tone="off" label={t("Offline")} />
    );
  const cloudStatus = () => {
    if (hasFailed) return null;
    if (settingUp) return <StatusValue fixed tone="off" label={t("Setting up")} />;
    if (cloud) return status(cloud);
    // Before the list has loaded once, nobody knows.
    return data ? <StatusValue fixed tone="off" label={t("Not set up")} /> : null;
  };

  const rows: ReactElement[] = local.map((machine) => (
    <Row
      key={machine.machine_id}
      icon={<RowIcon name={deviceIcon(machine)} />}
      title={machine.name ?? ""}
      trailing={status(machine)}
      chevron
      onPress={() => onDevice(machine.machine_id)}
    />
  ));
  if (!cloudRowHidden(plus?.state)) {
    rows.unshift(
      <Row
        key="cloud"
        icon={<RowIcon name="client-cloud" />}
        title={t("Cloud computer")}
        sub={hasFailed ? t(SETUP_FAILED) : undefined}
        subTone="warning"
        trailing={cloudStatus()}
        chevron
        onPress={onCloud}
      />,
    );
  }
  return rows;
}
