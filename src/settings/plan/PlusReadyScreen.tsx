/*
 * Follows the setup of a plan's cloud computer by polling, then shows what the user has. The plan
 * and the cloud are reloaded together until the plan is ready or carries a failure reason, and the
 * same values pick the page: the failure, a load that hasn't succeeded yet, SetupBody with its
 * current step, or ReadyBody. The close button and Foot both leave through useLeavePlusFlow, which
 * is given the session whose task waits.
 */
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { usePoll } from "@/common/load/usePoll";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { PageState } from "@/common/views/PageState";
import { Button, Pressable, Screen, Spinner, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useCloseButton } from "../kit/useCloseButton";
import { usePlus } from "../kit/usePlus";
import { countryOf, provisionStep } from "./planRecords";
import { PLUS_POLL_MS, plusReady, SETUP_FAILED } from "./plusView";
import { ReadyBody, SetupBody } from "./setupBodies";
import { useCloud } from "./useCloud";
import { useLeavePlusFlow } from "./useLeavePlusFlow";
import { usePlusCatalog } from "./usePlusCatalog";

/** Follows the setup of a new plan's cloud computer, and then tells what the user has got. */
export function PlusReadyScreen({ route }: ScreenProps<"PlusReady">) {
  const { t } = useT();
  const sessionId = route.params?.sessionId;
  const leave = useLeavePlusFlow(sessionId);
  useModalHeader();
  useCloseButton(() => leave());
  // The hook's own polling is turned off because usePoll below reloads the plan together with the
  // cloud, which keeps the two in step.
  const plus = usePlus({ poll: false });
  const cloud = useCloud();
  const { data: catalog } = usePlusCatalog();
  const { view, detail } = plus;
  // A reason wins over everything else: it ends the polling and is shown as the error, even if a
  // view is there.
  const reason = detail?.subscription?.provision_failed_reason;
  const ready = view !== undefined && plusReady(view);
  // Pausing while either load runs keeps a slow answer from piling up requests. A failed load
  // leaves ready false and gives no reason, so it is tried again by the same rule.
  const waits = !ready && !reason && !plus.loading && !cloud.loading;
  usePoll(() => void Promise.all([plus.reload(), cloud.reload()]), PLUS_POLL_MS, waits);

  if (reason) {
    const title = t(SETUP_FAILED);
    return (
      <PageState grouped state="error" icon title={title} error={reason} onRetry={plus.reload} />
    );
  }
  if (!view) {
    // It is tried again every few seconds: the failure stays until there is an answer.
    return plus.error !== undefined ? (
      <PageState grouped state="error" icon error={t("Failed to load")} onRetry={plus.reload} />
    ) : (
      <PageState grouped state="loading" />
    );
  }
  const env = cloud.data?.env;
  // The plan's own region comes first and the environment's fills in where it has none; the
  // address for ReadyBody is chosen the same way.
  const region = view.region ?? env?.region_display;
  return (
    <Screen grouped scroll={false}>
      <ScrollView contentContainerStyle={styles.body}>
        {ready ? (
          <ReadyBody
            plan={detail?.plan}
            region={region}
            country={countryOf(catalog?.geos, env)}
            address={view.egressIp ?? env?.egress_ip}
          />
        ) : (
          <SetupBody done={provisionStep(env)} region={region} />
        )}
      </ScrollView>
      <Foot ready={ready} hasTask={sessionId !== undefined} leave={leave} />
    </Screen>
  );
}

type FootProps = {
  ready: boolean;
  /** A task waits for the computer. */
  hasTask: boolean;
  /**
   * Called with nothing it returns to the waiting task or leaves the flow; with NewSession a new
   * task takes the page's place. Handlers wrap it in an arrow function, so that no event can
   * arrive as the argument.
   */
  leave: (forNewTask?: "NewSession") => void;
};

function Foot({ ready, hasTask, leave }: FootProps) {
  const { t } = useT();
  const { color } = useTheme();
  const { pageX } = useMetrics();
  const { bottom } = useSafeAreaInsets();
  // With neither a computer nor a task the main button has nowhere to lead. It is then disabled
  // with a spinner, and the second button offers to write a task.
  const waits = !ready && !hasTask;
  // The title depends on both flags: a waiting task turns "Start using Plus" into "Continue your
  // task", and "Getting ready…" into "Back to your task".
  const title = () => {
    if (ready) return hasTask ? t("Continue your task") : t("Start using Plus");
    return hasTask ? t("Back to your task") : t("Getting ready…");
  };
  return (
    <View
      style={[
        styles.foot,
        { paddingHorizontal: pageX, paddingBottom: Math.max(bottom, LEAST_BELOW) },
      ]}
    >
      <Button
        block
        title={title()}
        disabled={waits}
        icon={waits ? <Spinner size={14} /> : undefined}
        onPress={() => leave()}
        style={styles.main}
      />
      {waits ? (
        <Pressable role="button" onPress={() => leave("NewSession")} style={styles.other}>
          <Text style={[styles.otherText, { color: color.textSecondary }]}>
            {t("Write a task meanwhile")}
          </Text>
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * The least space below the buttons: a bottom inset of 34 is kept, while 0 becomes 24. Foot reads
 * it when it renders, by which time the module has run to its end.
 */
const LEAST_BELOW = 24;

/**
 * flexGrow lets the body fill the screen, so that short content is centred while taller content
 * can still scroll.
 */
const styles = StyleSheet.create({
  body: { flexGrow: 1, justifyContent: "center", paddingVertical: 16 },
  foot: { alignItems: "center", gap: 8, paddingTop: 12 },
  other: { minHeight: 48, justifyContent: "center", paddingHorizontal: 16 },
  otherText: { fontSize: 15, fontWeight: "500" },
  main: { width: "100%", maxWidth: 380, alignSelf: "center" },
});
