import { useLayoutEffect, useState } from "react";
import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useCall } from "@/common/load/useCall";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageState } from "@/common/views/PageState";
import type { SubscriptionAccount } from "@/core/contract/account";
import { Button, Group, Icon, Row, Screen, Switch, showToast, Tag, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { PageHero } from "../../kit/PageHero";
import { DangerAction } from "../../kit/pageFoot";
import { RowValue } from "../../kit/rowValues";
import { ToastPage } from "../../kit/ToastPage";
import { UnloadedPage } from "../../kit/UnloadedPage";
import { useHeaderCheck } from "../../kit/useHeaderCheck";
import { subNameError, subscriptionIssue } from "../subscriptionAccounts";
import { providerName, subscriptionMark } from "../subscriptionProviders";
import { useModelConfig } from "../useModelConfig";
import { ASSISTANT_NOTE, AssistantMenu } from "../views/AssistantMenu";
import { NameField, NameFooter } from "./accountName";
import { usageRings } from "./rateWindows";
import { SignInSteps } from "./SignInSteps";
import { notesOn } from "./subscriptionNotes";
import { UsageRings } from "./UsageRings";
import { useAccountActions } from "./useAccountActions";
import { useRateWindows } from "./useRateWindows";
import { useSubscriptionLogin } from "./useSubscriptionLogin";

/** One connected account with an outside provider: how much of it is left, and how it is used. */
export function SubscriptionDetailScreen({ route }: ScreenProps<"SubscriptionDetail">) {
  const { t } = useT();
  const config = useModelConfig();
  useModalHeader();
  if (!config.data) return <UnloadedPage load={config} />;
  const { accountId } = route.params;
  const accounts = config.data.subscriptions ?? [];
  const account = accounts.find(({ account_id }) => account_id === accountId);
  return account ? (
    <AccountDetail key={accountId} {...{ account, accounts }} reload={config.reload} />
  ) : (
    <PageState grouped state="empty" icon="sparkles" empty={t("This account was disconnected.")} />
  );
}

type DetailProps = {
  account: SubscriptionAccount;
  accounts: readonly SubscriptionAccount[];
  reload: () => Promise<void>;
};

function AccountDetail({ account, accounts, reload }: DetailProps) {
  const { t, tf } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  const { name: stored = "", provider = "", plan_label, account_hint } = account;
  const [name, setName] = useState(stored);
  const [model, setModel] = useState(account.assistant_model);
  const nameError = subNameError(name, accounts, account.account_id);
  const dirty = name.trim() !== stored || (model ?? "") !== (account.assistant_model ?? "");
  const { save, makeDefault, disconnect } = useAccountActions(account, { name, model }, reload);
  const siblings = accounts.filter((one) => one.provider === provider);
  const notes = notesOn(provider);

  useLayoutEffect(
    () => navigation.setOptions({ title: stored, headerTitle: stored }),
    [navigation, stored],
  );
  useHeaderCheck({
    label: t("Save"),
    enabled: dirty && !nameError && !save.underWay,
    onPress: save.run,
  });
  return (
    <ToastPage>
      <Screen grouped>
        <PageHero
          variant="models"
          media={
            <Icon
              name={subscriptionMark(provider) ?? "sparkles"}
              size={36}
              color={color.textPrimary}
            />
          }
          title={[providerName(provider), plan_label].filter(Boolean).join(" ")}
          sub={account_hint}
        />
        <Attention account={account} />
        <Usage account={account} />
        <Group>
          <Row
            title={t("Plan tier")}
            trailing={
              <>
                <Fact text={plan_label} />
                {plan_label ? <Tag tone="neutral" label={t("Detected")} /> : null}
              </>
            }
          />
          <Row title={t("Account")} trailing={<Fact text={account_hint} />} />
          {notes?.only ? (
            <Row title={t("Works with")} trailing={<Fact text="Radiza Duze" />} />
          ) : null}
        </Group>
        <Group footer={<NameFooter error={nameError}>{t(ASSISTANT_NOTE)}</NameFooter>}>
          <NameField value={name} onChange={setName} />
          <AssistantRow provider={provider} value={model} onChange={setModel} />
        </Group>
        {siblings.length > 1 ? (
          <Group
            footer={tf("New {provider} sessions start on the default account.", {
              provider: providerName(provider),
            })}
          >
            <Row
              title={t("Default account")}
              trailing={
                <Switch
                  label={t("Default account")}
                  value={account.is_default || makeDefault.underWay}
                  disabled={account.is_default || makeDefault.underWay}
                  onValueChange={makeDefault.run}
                />
              }
            />
          </Group>
        ) : null}
        <DangerAction
          icon="client-unlink"
          title={t("Disconnect")}
          disabled={disconnect.underWay}
          onPress={disconnect.run}
        />
      </Screen>
    </ToastPage>
  );
}

const Fact = ({ text }: { text: string | undefined }) => (
  <RowValue variant="account" wraps tone={text ? undefined : "muted"}>
    {text || "—"}
  </RowValue>
);

type AssistantRowProps = {
  provider: string;
  value?: string;
  onChange: (model: string) => void;
};

/** Which model does the work outside chats on this account. */
function AssistantRow({ provider, value, onChange }: AssistantRowProps) {
  const { t } = useT();
  const { data } = useCall("catalog.ListModels", { credential_source: "user_subscription" });
  const choices = (data?.items ?? [])
    .filter(
      ({ status, subscription_access = [] }) =>
        status === "available" &&
        subscription_access.some((access) => access.provider === provider),
    )
    .map((model) => model.name);
  return choices.length > 0 ? (
    <AssistantMenu models={choices} chosen={value} onChange={onChange} />
  ) : (
    <Row
      title={t("AI assistant")}
      trailing={<RowValue tone="muted">{value ?? t("Picked automatically")}</RowValue>}
    />
  );
}

function Usage({ account }: { account: SubscriptionAccount }) {
  const { t } = useT();
  const now = useNow(MINUTE);
  const rings = usageRings(useRateWindows(account), now);
  return rings.length > 0 ? (
    <Group label={t("Usage")}>
      <UsageRings rings={rings} now={now} />
    </Group>
  ) : null;
}

/** What the account needs the user for, and what to know of it. */
function Attention({ account }: Pick<DetailProps, "account">) {
  const { t, tf } = useT();
  const { provider = "", account_id, name = "" } = account;
  const signIn = useSubscriptionLogin({
    onDone: () => showToast(tf("Reconnected · {name}", { name })),
    onError: showToast,
  });
  const { waiting, stalled, start, retry, prompt } = signIn;
  const issue = subscriptionIssue(account);
  const button = stalled ? (
    <Button size="small" variant="secondary" title={t("Retry")} onPress={retry} />
  ) : (
    <Button
      size="small"
      variant="secondary"
      title={waiting ? t("Waiting…") : t("Reconnect")}
      disabled={waiting}
      onPress={() => start({ provider, accountId: account_id })}
    />
  );
  if (!issue && !account.state_unknown && !account.disconnecting) return prompt;
  return (
    <>
      <Group>
        {issue ? (
          <Row wraps title={t(issue.title)} sub={t(issue.sub)} subLines={2} trailing={button} />
        ) : null}
        {account.state_unknown ? (
          <Row
            title={t("Status unknown")}
            sub={t("Couldn’t read this account from the cloud computer. It may not be usable.")}
          />
        ) : null}
        {account.disconnecting ? (
          <Row
            title={t("Disconnecting")}
            sub={t("Finishes the next time the cloud computer runs.")}
          />
        ) : null}
      </Group>
      <SignInSteps signIn={signIn} />
      {prompt}
    </>
  );
}
