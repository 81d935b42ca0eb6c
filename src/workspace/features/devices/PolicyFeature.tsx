import { msgText } from "@/common/format/keyedMsg";
import { useFailureText } from "@/common/load/useLoad";
import type { MachinePolicy } from "@/core/contract/machine";
import { Group, Row } from "@/design";
import { useT } from "@/i18n/useT";
import type { FeatureProps } from "../featureProps";
import { InfoCard, LoadView, Note, Stack } from "../kit/featureKit";
import { MachineChoice } from "../kit/MachineChoice";
import {
  envNames,
  execScopeText,
  permissionCapKey,
  secretScopeKey,
  sensitivePathsKey,
} from "../model/machines";
import { NoMachines } from "./NoMachines";
import { useMachines } from "./useMachines";
import { usePolicy } from "./usePolicy";

/** What one device allows agents to do. It is changed on the device itself. */
export function PolicyFeature({ state, setState }: FeatureProps) {
  const { t } = useT();
  const { data: machines, error, workspaceId, reload } = useMachines();
  const machine = machines?.find(({ machine_id }) => machine_id === state) ?? machines?.[0];
  const policy = usePolicy(workspaceId, machine?.machine_id);
  const policyError = useFailureText(policy);

  if (!machines) return <LoadView error={error} reload={reload} />;
  if (!machine) return <NoMachines title={t("No devices yet")} />;
  return (
    <>
      <MachineChoice machines={machines} value={machine.machine_id} onChange={setState} />
      <Stack>
        <InfoCard
          icon="lock"
          title={t("Permissions from another device")}
          body={t(
            "Viewable on your phone. System folders and the permission limit are changed in that device’s desktop app.",
          )}
        />
      </Stack>
      {policy.data ? (
        <PolicyGroups name={machine.name} policy={policy.data} />
      ) : (
        <LoadView error={policyError} reload={policy.reload} />
      )}
    </>
  );
}

type PolicyGroupsProps = { name: string | undefined; policy: MachinePolicy };

function PolicyGroups({ name, policy }: PolicyGroupsProps) {
  const translator = useT();
  const { t } = translator;
  const scope = execScopeText(policy);
  const names = envNames(policy);
  return (
    <>
      <Group label={name}>
        <Row
          title={t("Execution scope")}
          sub={scope.roots || t(scope.key)}
          subMono={!!scope.roots}
        />
        <Row title={t("Permission limit")} value={t(permissionCapKey(policy))} />
        <Row title={t("Secrets sent")} sub={msgText(secretScopeKey(policy), translator)} />
        <Row title={t("Sensitive paths")} sub={t(sensitivePathsKey(policy))} />
      </Group>
      <Group label={t("Environment variable names")}>
        {names.length > 0 ? (
          names.map((name) => <Row key={name} title={name} />)
        ) : (
          <Row title={t("None")} />
        )}
      </Group>
      <Note>{t("Read-only: your phone doesn’t change system permissions on remote devices.")}</Note>
    </>
  );
}
