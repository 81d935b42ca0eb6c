import type { Machine } from "@/core/contract/machine";
import { isCloudComputer, isOnline } from "@/data/account/machines";
import { Group, LiveDot, Row, RowIcon } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import type { FeatureProps } from "../featureProps";
import { ActionButton, InfoCard, LoadView, Para, Stack } from "../kit/featureKit";
import { machineIcon, permissionCapKey } from "../model/machines";
import { useMachines } from "./useMachines";
import { usePolicy } from "./usePolicy";

/** Where agents run their tools. */
export function RuntimeFeature({ go, navigate }: FeatureProps) {
  const { t } = useT();
  const { data: machines, error, workspaceId, reload } = useMachines();
  if (!machines) return <LoadView error={error} reload={reload} />;
  return (
    <>
      <Para>
        {t(
          "The Tavrel keeps running in the cloud. Choose where it runs tools when you start a task.",
        )}
      </Para>
      <Group>
        {machines.map((machine) => (
          <RuntimeRow key={machine.machine_id} machine={machine} workspaceId={workspaceId} />
        ))}
      </Group>
      <Stack>
        <InfoCard
          title={t("Execution device is fixed per task")}
          body={t(
            "A task keeps the device it started on. To use another device, start a new task and pick it there.",
          )}
        />
        <InfoCard
          title={t("Local harness")}
          body={t(
            "iOS and Android don’t run the desktop harness. Use the desktop app on that computer.",
          )}
        />
        <ActionButton
          variant="filled"
          title={t("New task")}
          onPress={() => navigate("NewSession")}
        />
        <ActionButton title={t("View execution log")} onPress={() => go("log")} />
      </Stack>
    </>
  );
}

type RuntimeRowProps = { machine: Machine; workspaceId: string | undefined };

/** A device, and what an agent may do there now. */
function RuntimeRow({ machine, workspaceId }: RuntimeRowProps) {
  const { t } = useT();
  const online = isOnline(machine);
  const known = runtimeKey(machine);
  const { data: policy } = usePolicy(workspaceId, known ? undefined : machine.machine_id);
  const allowed = known ?? (policy && permissionCapKey(policy));
  return (
    <Row
      icon={<RowIcon name={machineIcon(machine)} />}
      title={machine.name ?? ""}
      sub={allowed ? t(allowed) : "…"}
      trailing={<LiveDot tone={online ? "ok" : "off"} />}
      disabled={!online}
    />
  );
}

/** Nothing where it is up to the device's own policy. */
function runtimeKey(machine: Machine): string | undefined {
  if (!isOnline(machine)) return textKey("Device offline");
  if (isCloudComputer(machine)) return textKey("Cloud workspace · full access");
  return machine.exec_enabled === false ? textKey("Execution off") : undefined;
}
