import type { Machine } from "@/core/contract/machine";
import { Group, Row, RowIcon } from "@/design";
import { useT } from "@/i18n/useT";
import type { FeatureProps } from "../featureProps";
import { execScopeText, permissionCapKey } from "../model/machines";
import { usePolicy } from "./usePolicy";

type MachineCardProps = Pick<FeatureProps, "go" | "navigate"> & {
  machine: Machine;
  workspaceId: string | undefined;
};

/** What the chosen device allows, in short, and the ways to more. */
export function MachineCard({ machine, workspaceId, go, navigate }: MachineCardProps) {
  const { t } = useT();
  const { data: policy } = usePolicy(workspaceId, machine.machine_id);
  const scope = policy && execScopeText(policy);
  return (
    <Group label={machine.name}>
      <Row
        title={t("Execution scope")}
        value={scope ? t(scope.key) : "…"}
        monoValue
        sub={scope?.roots}
        subMono
      />
      <Row title={t("Permission limit")} value={policy ? t(permissionCapKey(policy)) : "…"} />
      <Row
        icon={<RowIcon name="shield" />}
        title={t("View permissions")}
        onPress={() => go("policy", machine.machine_id)}
      />
      <Row
        icon={<RowIcon name="doc" />}
        title={t("Execution log")}
        onPress={() => go("log", machine.machine_id)}
      />
      <Row
        icon={<RowIcon name="cloud" />}
        title={t("Cloud capabilities")}
        onPress={() => navigate("Integrations")}
      />
    </Group>
  );
}
