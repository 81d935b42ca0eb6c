import { StyleSheet, View } from "react-native";
import { useCall } from "@/common/load/useCall";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import type { Plan } from "@/core/contract/billing";
import { Check, Group, Row, Screen, Tag, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { UnloadedPage } from "../kit/UnloadedPage";
import { usePlus } from "../kit/usePlus";
import {
  computeLine,
  currentPlan,
  osName,
  type PlanTier,
  planTiers,
  specLine,
  tierLine,
  trafficLabel,
} from "./planRecords";
import { FactRow, NoPlanPage, PeriodRow } from "./planRows";
import type { PlusView } from "./plusView";

/** The tier that the user's cloud computer runs on, and the others of its kind. */
export function CloudPlanScreen() {
  useModalHeader();
  const plus = usePlus();
  const { data: { plans } = {} } = useCall("billing.ListPlans", {});
  const { view, detail } = plus;
  if (!detail) return <UnloadedPage load={plus} />;
  const plan = currentPlan(detail.plan, view?.state);
  if (!plan) return <NoPlanPage />;
  return (
    <Screen grouped tabIndex={0}>
      <Current plan={plan} view={view} />
      <Tiers tiers={planTiers(plans, plan)} />
    </Screen>
  );
}

function Current({ plan, view }: { plan: Plan; view: PlusView | undefined }) {
  const { t, tf } = useT();
  const { disk_gib: disk, traffic_gb_per_month: traffic } = plan;
  return (
    <Group label={t("Current plan")}>
      <FactRow title={t("Tier")} value={tierLine(plan)} />
      <FactRow title={t("Operating system")} value={osName(plan)} />
      {computeLine(plan) ? <FactRow title={t("Compute")} value={computeLine(plan)} /> : null}
      {disk ? <FactRow title={t("Storage")} value={`${disk} GB`} /> : null}
      {traffic ? (
        <FactRow title={t("Traffic")} value={tf("{n} out / month", { n: trafficLabel(traffic) })} />
      ) : null}
      {view?.region ? <FactRow title={t("Region")} value={view.region} /> : null}
      {view?.renewsAt ? <PeriodRow view={view} /> : null}
    </Group>
  );
}

function Tiers({ tiers }: { tiers: readonly PlanTier[] }) {
  const { t } = useT();
  const { color } = useTheme();
  if (tiers.length < 2) return null;
  return (
    <Group label={t("Plans")} footer={t("Changing plans isn’t available in the app yet.")}>
      {tiers.map(({ plan, current }) => (
        <Row
          key={plan.plan_id}
          title={plan.name ?? ""}
          sub={specLine(plan)}
          trailing={
            <View style={styles.end}>
              {current ? <Tag label={t("Current")} /> : null}
              <View style={styles.check}>
                {current ? <Check size={18} color={color.accentText} /> : null}
              </View>
            </View>
          }
        />
      ))}
    </Group>
  );
}

const styles = StyleSheet.create({
  end: { flexDirection: "row", alignItems: "center", gap: 8 },
  check: { width: 22, alignItems: "center" },
});
