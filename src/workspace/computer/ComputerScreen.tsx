import { StyleSheet, Text, View } from "react-native";
import { formatBytes } from "@/common/format/quantities";
import { formatDate, MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useCall } from "@/common/load/useCall";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { SubscriptionDetail } from "@/core/contract/billing";
import type { Environment } from "@/core/contract/lifecycle";
import type { DesktopTask } from "@/core/contract/preview";
import { plusUiOf } from "@/data/plan/plusSource";
import {
  Group,
  ProgressBar,
  Row,
  RowIcon,
  Screen,
  Spinner,
  ThreadRow,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { confirmTakeover } from "./confirmTakeover";
import { DeskActions } from "./DeskActions";
import { DeskFrame } from "./DeskFrame";
import { deskDown, deskHasComputer } from "./deskPhase";
import { periodRow, planRowKey, planSpec, planTitle } from "./planFacts";
import { useDesk } from "./useDesk";

/** The cloud computer at a glance, and the ways to watch it and to take it over. */
export function ComputerScreen() {
  const translator = useT();
  const { t } = translator;
  const navigation = useNavigation();
  useModalHeader();
  const { pageX, gap } = useMetrics();
  const desk = useDesk();
  const { data, error, reload } = useCall("billing.GetSubscription", {});
  useReloadOnFocus(reload);
  const subscription = data ?? {};
  const plus = plusUiOf(subscription.plus);
  const planKey = planRowKey(plus);
  const tasks = desk.status?.running_task_list ?? [];
  const hasComputer = deskHasComputer(desk.phase);
  const watch = () => navigation.navigate("Live", { mode: "view" });
  const taking = useOneAtATime(async () => {
    if (await confirmTakeover(desk, translator)) {
      navigation.navigate("Live", { mode: "control" });
    }
  });
  return (
    <Screen grouped>
      <View style={[styles.top, { paddingHorizontal: pageX, gap: 1.5 * gap }]}>
        <DeskFrame
          frame={desk.frame}
          phase={desk.phase}
          agentBusy={desk.status && tasks.length > 0}
          onExpand={watch}
          onRetry={desk.retry}
          plus={plus}
        />
        {hasComputer ? (
          <DeskActions disabled={deskDown(desk.phase)} onWatch={watch} onTake={taking.run} />
        ) : null}
      </View>
      <Tasks tasks={tasks} />
      {hasComputer && (data || error) ? (
        <Details env={desk.env} subscription={subscription} />
      ) : null}
      {planKey ? (
        <Group>
          <Row title={t(planKey)} onPress={() => navigation.navigate("PlusManage")} />
        </Group>
      ) : null}
    </Screen>
  );
}

function Tasks({ tasks }: { tasks: readonly DesktopTask[] }) {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  if (tasks.length === 0) return null;
  const label = (
    <Text>
      {t("On this computer")}
      <Text style={{ color: color.textTertiary }}>{`  ${tasks.length}`}</Text>
    </Text>
  );
  return (
    <Group label={label}>
      {tasks.map(({ session_id: sessionId, title, state }) => (
        <ThreadRow
          key={sessionId}
          title={title || t("Untitled")}
          needs={state === "waiting" ? t("Needs you") : undefined}
          status={state === "waiting" ? undefined : <Spinner />}
          card
          onPress={() => navigation.navigate("Chat", { sessionId, title })}
        />
      ))}
    </Group>
  );
}

type DetailsProps = { env: Environment | null | undefined; subscription: SubscriptionDetail };

function Details({ env, subscription }: DetailsProps) {
  const translator = useT();
  const { t } = translator;
  const { plan, region_display } = subscription;
  const now = useNow(MINUTE);
  const period = periodRow(subscription);
  return (
    <Group label={t("Details")}>
      <Row
        icon={<RowIcon name="cpu" />}
        title={planTitle(plan) || t("Cloud computer")}
        wraps
        value={planSpec(plan)}
        monoValue
      />
      <Row
        icon={<RowIcon name="globe" />}
        title={t("Region")}
        value={env?.region_display || env?.region || region_display || "—"}
        monoValue
      />
      {env?.egress_ip ? (
        <Row
          icon={<RowIcon name="pulse" />}
          title={t("Egress IP")}
          value={env.egress_ip}
          monoValue
        />
      ) : null}
      {env?.storage ? <StorageRow {...env.storage} /> : null}
      {period ? (
        <Row
          icon={<RowIcon name="refresh" />}
          title={t(period.key)}
          value={formatDate(period.at, now, translator)}
          monoValue
        />
      ) : null}
    </Group>
  );
}

function StorageRow({
  used_bytes: used = 0,
  total_bytes: total = 0,
}: NonNullable<Environment["storage"]>) {
  const { t } = useT();
  const share = total > 0 ? used / total : 0;
  return (
    <Row
      icon={<RowIcon name="folder" />}
      title={t("Storage")}
      value={`${formatBytes(used)} / ${formatBytes(total)}`}
      monoValue
      below={
        <View style={styles.meter}>
          <ProgressBar
            label={t("Storage")}
            value={share}
            tone={share > 0.9 ? "warn" : "quiet"}
            width={150}
          />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ top: { paddingTop: 8 }, meter: { paddingTop: 4 } });
