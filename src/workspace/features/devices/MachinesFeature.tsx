import { useState } from "react";
import { useAction } from "@/common/load/useAction";
import { DangerFooter } from "@/common/views/pageParts";
import type { Machine } from "@/core/contract/machine";
import { confirmAlert, Group, Row, RowIcon, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { FeatureProps } from "../featureProps";
import { LoadView } from "../kit/featureKit";
import { canRemove, machineIcon, machineSub } from "../model/machines";
import { MachineCard } from "./MachineCard";
import { MachineStatus } from "./MachineStatus";
import { NoMachines } from "./NoMachines";
import { useMachines } from "./useMachines";

/** The user's devices. A press on one shows more about it below the list. */
export function MachinesFeature({ go, navigate }: FeatureProps) {
  const { t } = useT();
  const { data: machines, error, workspaceId, reload, drop } = useMachines();
  const [selectedId, setSelectedId] = useState<string>();

  if (!machines) return <LoadView error={error} reload={reload} />;
  if (machines.length === 0) return <NoMachines title={t("No devices yet")} />;
  const selected = machines.find(({ machine_id }) => machine_id === selectedId);
  return (
    <>
      <Group>
        {machines.map((machine) => (
          <Row
            key={machine.machine_id}
            icon={<RowIcon name={machineIcon(machine)} />}
            title={machine.name ?? ""}
            sub={machineSub(machine) || undefined}
            trailing={<MachineStatus machine={machine} />}
            chevron
            onPress={() => setSelectedId(machine === selected ? undefined : machine.machine_id)}
          />
        ))}
      </Group>
      {selected ? (
        <MachineCard machine={selected} workspaceId={workspaceId} go={go} navigate={navigate} />
      ) : null}
      {selected && canRemove(selected) ? (
        <Removal key={selectedId} machine={selected} drop={drop} reload={reload} />
      ) : null}
    </>
  );
}

type RemovalProps = Pick<ReturnType<typeof useMachines>, "drop" | "reload"> & { machine: Machine };

/** Of one device: on a poor line the next can be removed before the service has answered. */
function Removal({ machine: { machine_id, name = "" }, drop, reload }: RemovalProps) {
  const { t, tf } = useT();
  const { api } = useServices();
  const removal = useAction(
    async () => {
      const confirmed = await confirmAlert({
        title: tf("Remove {name}?", { name }),
        message: t(
          "The device’s access is revoked. Sessions that use it keep their target and drafts but stop sending.",
        ),
        confirm: t("Remove"),
        destructive: true,
      });
      if (!confirmed) return;
      await api.call("machine.RevokeMachine", { machine_id });
      drop(machine_id);
      showToast(t("Device removed"));
    },
    { after: reload },
  );
  return <DangerFooter title={t("Remove device")} onPress={removal.run} />;
}
