/*
 * Shows a subscriber's plan: how it is paid, the cloud computer it includes, and the models with
 * what is left of their quota. PlusManageScreen starts four loads side by side but waits for the
 * plan alone; the cloud, the catalog and the model configuration fill in their parts when they
 * arrive. Plan lays out the page, standing words the line under its title, and Models draws the
 * last group. Managing the subscription opens a notice chosen by the payment channel.
 */
import { StyleSheet, View } from "react-native";
import { longDate, shortDate } from "@/common/format/times";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { ModelConfig } from "@/core/contract/account";
import type { SubscriptionDetail } from "@/core/contract/billing";
import { Button, confirmAlert, Group, PlusMark, Row, Screen, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import { useT } from "@/i18n/useT";
import { PageHero } from "../kit/PageHero";
import { RowValue } from "../kit/rowValues";
import { ToastPage } from "../kit/ToastPage";
import { UnloadedPage } from "../kit/UnloadedPage";
import { usePlus } from "../kit/usePlus";
import { splitByoks } from "../models/modelSources";
import { useModelConfig } from "../models/useModelConfig";
import { countryOf, specLine } from "./planRecords";
import { FactRow, NoPlanPage } from "./planRows";
import { MANAGE_ELSEWHERE, MANAGE_IN_STORE, manageRoute, planPage } from "./plusGate";
import { billedThrough, type PlusView, periodEndKind, quotaLabel, SETUP_FAILED } from "./plusView";
import { useCloud } from "./useCloud";
import { usePlusCatalog } from "./usePlusCatalog";

/** What the user's plan gives them, how it is paid, and what is left of it. */
export function PlusManageScreen() {
  useModalHeader();
  const plus = usePlus();
  // All of it is asked for at once, however long the plan takes.
  const { data: cloud } = useCloud();
  const { data: catalog } = usePlusCatalog();
  const { data: config } = useModelConfig();
  const { view, detail } = plus;
  // Comes before the check for none, as the view may still be undefined here. Past this line both
  // the view and the detail are there, so Plan needn't test for them.
  if (!view || !detail) return <UnloadedPage load={plus} />;
  if (view.state === "none") return <NoPlanPage />;
  const country = countryOf(catalog?.geos, cloud?.env);
  return <Plan view={view} detail={detail} country={country} config={config} />;
}

type PlanProps = {
  view: PlusView;
  detail: SubscriptionDetail;
  /** Where the cloud computer stands. */
  country: string | undefined;
  /**
   * Undefined until it has loaded; the number of models is then left out rather than shown as 0.
   */
  config: ModelConfig | undefined;
};

/**
 * Region, size and address each get a row only if their value is known. After a failed setup a
 * warning row leads to the page that planPage names for that state.
 */
function Plan({ view, detail, country, config }: PlanProps) {
  const translator = useT();
  const { t } = translator;
  const { skin } = useTheme();
  const navigation = useNavigation();
  // Undefined without a subscription or a channel, so manageRoute and billedThrough both have to
  // cope with that.
  const channel = detail.subscription?.payment_channel;

  // This only informs: the alert has no cancel button and nothing depends on its answer, so the
  // promise is dropped. The channel picks the notice, where anything but the store route gets
  // MANAGE_ELSEWHERE.
  function manage() {
    const notice = manageRoute(channel) === "store" ? MANAGE_IN_STORE : MANAGE_ELSEWHERE;
    const { title, message } = notice;
    void confirmAlert({ title: t(title), message: t(message), confirm: t("OK"), cancel: null });
  }

  return (
    <ToastPage>
      <Screen grouped>
        <PageHero
          variant="plus"
          media={<PlusMark size={44} />}
          title={view.planName}
          sub={standing(view, translator)}
        />
        <Group label={t("Your plan")}>
          <FactRow title={t("Billed through")} value={t(billedThrough(view, skin, channel))} />
          {view.pastDue ? (
            <Row
              title={t("Payment failed")}
              sub={t("Update your payment method in Manage subscription.")}
              subTone="warning"
            />
          ) : null}
        </Group>
        <Group label={t("Your cloud computer")}>
          {view.state === "failed" ? (
            <Row
              tone="warning"
              title={t(SETUP_FAILED)}
              wraps
              onPress={() => navigation.navigate(planPage(view.state))}
            />
          ) : null}
          {view.region ? (
            <FactRow title={t("Egress region")} value={view.region} country={country} />
          ) : null}
          {detail.plan ? <FactRow title={t("Size")} value={specLine(detail.plan)} /> : null}
          {view.egressIp ? (
            <FactRow mono title={t("Dedicated public IP")} value={view.egressIp} />
          ) : null}
          <Row
            title={t("Manage cloud computer")}
            onPress={() => navigation.navigate("SettingsComputer")}
          />
        </Group>
        <Models view={view} config={config} />
        <View style={[styles.foot, skin === "android" && styles.nearFoot]}>
          <Button
            variant="outline"
            title={t("Manage subscription")}
            onPress={manage}
            style={[styles.button, skin === "ios" && styles.highButton]}
          />
        </View>
      </Screen>
    </ToastPage>
  );
}

/** Beneath the plan's name. */
function standing(view: PlusView, translator: Translator): string | undefined {
  const { t, tf } = translator;
  // Asked first, so that a running setup is told in place of the date even when the date is known.
  if (view.state === "provisioning") return t("Setting up your cloud computer…");
  // Without a date the title stands alone, with no line beneath it.
  if (!view.renewsAt) return undefined;
  const date = longDate(view.renewsAt, translator);
  // The same date serves both wordings: periodEndKind decides whether the plan ends on it or
  // renews.
  return periodEndKind(view) === "ends"
    ? tf("Ends {date}", { date })
    : tf("Renews {date}", { date });
}

/**
 * Pairs the number of managed models, in a row that opens their page, with the state of the quota.
 */
function Models({ view, config }: Pick<PlanProps, "view" | "config">) {
  const translator = useT();
  const { t, tf } = translator;
  const navigation = useNavigation();
  // Stays undefined while the configuration loads, which hides the figure, and is 0 for a
  // configuration without managed models. The parentheses are required, since JavaScript doesn't
  // let && and ?? mix without them.
  const count = config && (splitByoks(config).managed?.models?.length ?? 0);
  // Any quota other than ok counts here, so the warning tone and the reset date appear in more
  // cases than in the banner, which waits for out.
  const usedUp = view.quota !== "ok";
  // Empty rather than undefined when there is nothing to add, because it goes straight into a
  // template string, where undefined would be spelled out.
  const resets =
    usedUp && view.quotaResetsAt
      ? ` · ${t("resets")} ${shortDate(view.quotaResetsAt, translator)}`
      : "";
  return (
    <Group label={t("Models")}>
      <Row
        title={t("Plus models")}
        trailing={
          count === undefined ? undefined : (
            <RowValue variant="account">
              {tf(counted(count, textKey("{n} model"), textKey("{n} models")), { n: count })}
            </RowValue>
          )
        }
        chevron
        onPress={() => navigation.navigate("PlusModels")}
      />
      <FactRow
        title={t("Model quota this period")}
        value={`${t(quotaLabel(view))}${resets}`}
        tone={usedUp ? "warning" : undefined}
      />
    </Group>
  );
}

/**
 * The later style in a list wins: on Android the margin of 16 replaces 22. The fixed button height
 * of 44 is for iOS alone.
 */
const styles = StyleSheet.create({
  foot: { alignItems: "center", marginTop: 22 },
  nearFoot: { marginTop: 16 },
  button: { minWidth: 220 },
  highButton: { height: 44 },
});
