import { shortDate } from "@/common/format/times";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { ByokConfig, ModelConfig } from "@/core/contract/account";
import { Group, LiveDot, Row, Screen } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { ToastPage } from "../kit/ToastPage";
import { UnloadedPage } from "../kit/UnloadedPage";
import { usePlus } from "../kit/usePlus";
import { modelsPlusGroupHidden } from "../plan/plusGate";
import type { PlusView } from "../plan/plusView";
import {
  isPlanOn,
  keyMark,
  keyName,
  movesOn,
  orderSources,
  sourceItems,
  splitByoks,
} from "./modelSources";
import { subscriptionLine } from "./subscriptionAccounts";
import { subscriptionMark } from "./subscriptionProviders";
import { useModelConfig } from "./useModelConfig";
import { AddRow, SourceLogo } from "./views/SourceLogo";

/** Everything that pays for models, and the way to each of them. */
export function ModelsKeysScreen() {
  const config = useModelConfig();
  const { view } = usePlus();
  useModalHeader();
  if (!config.data) return <UnloadedPage load={config} />;
  return (
    // Pages that open from here close after a change, and their toasts show on this one.
    <ToastPage>
      <Screen grouped>
        <PlanGroup config={config.data} view={view} />
        <Subscriptions config={config.data} />
        <Keys keys={splitByoks(config.data).keys} />
        <Priority config={config.data} planOn={isPlanOn(view, config.data)} />
      </Screen>
    </ToastPage>
  );
}

function PlanGroup({ config, view }: { config: ModelConfig; view: PlusView | undefined }) {
  const translator = useT();
  const { t, tf } = translator;
  const navigation = useNavigation();
  if (modelsPlusGroupHidden(isPlanOn(view, config))) return null;

  const out = view?.quota === "out";
  const n = splitByoks(config).managed?.models?.length ?? 0;
  const usedUp = view?.quotaResetsAt
    ? `${t("Model quota used up")} · ${t("resets")} ${shortDate(view.quotaResetsAt, translator)}`
    : t("Model quota used up");
  return (
    <Group
      label="Plus"
      footer={
        movesOn(config)
          ? t(
              "Included in your plan. Amounts aren’t shown; when the quota runs out, turns move on to the next source in your usage priority.",
            )
          : t("Included in your plan. Amounts aren’t shown.")
      }
    >
      <Row
        icon={<SourceLogo kind="plus" />}
        title="Plus"
        sub={
          out
            ? usedUp
            : tf(
                counted(n, textKey("{n} model in the picker"), textKey("{n} models in the picker")),
                { n },
              )
        }
        subTone={out ? "warning" : undefined}
        onPress={() => navigation.navigate("PlusModels")}
      />
    </Group>
  );
}

function Subscriptions({ config }: { config: ModelConfig }) {
  const { t } = useT();
  const navigation = useNavigation();
  return (
    <Group label={t("Subscriptions")} footer={t("Runs on your plan’s quota.")}>
      {config.subscriptions?.map((account) => {
        const { account_id: accountId, name = "", provider = "" } = account;
        const { text, warn, translate } = subscriptionLine(account);
        return (
          <Row
            key={accountId}
            icon={<SourceLogo kind="subscription" mark={subscriptionMark(provider)} />}
            title={name}
            sub={translate ? t(text) : text}
            trailing={warn ? <LiveDot tone="warn" /> : undefined}
            chevron
            onPress={() => navigation.navigate("SubscriptionDetail", { accountId })}
          />
        );
      })}
      {config.subscriptions_open ? (
        <AddRow
          icon
          label={t("Add subscription")}
          onPress={() => navigation.navigate("SubscriptionAdd")}
        />
      ) : null}
    </Group>
  );
}

function Keys({ keys }: { keys: readonly ByokConfig[] }) {
  const { t, tf } = useT();
  const navigation = useNavigation();
  return (
    <Group label={t("API keys")}>
      {keys.map((key) => {
        const { byok_id: byokId, credential_ref, masked_key, models = [] } = key;
        const n = models.length;
        return (
          <Row
            key={byokId ?? credential_ref}
            icon={<SourceLogo kind="key" mark={keyMark(key)} />}
            title={keyName(key)}
            sub={masked_key}
            subMono
            value={tf(counted(n, textKey("{n} model"), textKey("{n} models")), { n })}
            // An old key without an id can't be named to the service, so there is nothing to open.
            onPress={byokId ? () => navigation.navigate("KeyEditor", { byokId }) : undefined}
          />
        );
      })}
      <AddRow icon label={t("Add API key")} onPress={() => navigation.navigate("KeyEditor")} />
    </Group>
  );
}

function Priority({ config, planOn }: { config: ModelConfig; planOn: boolean }) {
  const { t, tf } = useT();
  const navigation = useNavigation();
  const [first] = orderSources(sourceItems(config, planOn));
  return (
    <Group footer={t("Which source’s usage is used first when several offer the same model.")}>
      <Row
        title={t("Usage priority")}
        value={first && tf("{name} first", { name: first.name })}
        onPress={() => navigation.navigate("UsagePriority")}
      />
    </Group>
  );
}
