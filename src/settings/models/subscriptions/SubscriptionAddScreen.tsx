import { useState } from "react";
import { StyleSheet } from "react-native";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { PageState } from "@/common/views/PageState";
import type { SubscriptionAccount } from "@/core/contract/account";
import { Caption, Group, Inset, Row, Screen, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { ToastPage } from "../../kit/ToastPage";
import { UnloadedPage } from "../../kit/UnloadedPage";
import { nextSubName, subNameError } from "../subscriptionAccounts";
import { loginProviders, providerName, subscriptionMark } from "../subscriptionProviders";
import { useModelConfig } from "../useModelConfig";
import { SourceLogo } from "../views/SourceLogo";
import { Tick } from "../views/Tick";
import { NameField, NameFooter } from "./accountName";
import { Cta } from "./Cta";
import { SignInSteps } from "./SignInSteps";
import { notesOn } from "./subscriptionNotes";
import { useSubscriptionLogin } from "./useSubscriptionLogin";

type Provider = ReturnType<typeof loginProviders>[number];

/** Connects a subscription with an outside provider, as a source of models. */
export function SubscriptionAddScreen() {
  const { t } = useT();
  const config = useModelConfig();
  useModalHeader();
  if (!config.data) return <UnloadedPage load={config} />;
  const providers = loginProviders(config.data.available_providers);
  return providers.length > 0 ? (
    <AddSubscription providers={providers} accounts={config.data.subscriptions ?? []} />
  ) : (
    <PageState
      grouped
      state="empty"
      icon="sparkles"
      title={t("Add subscription")}
      empty={t("No subscriptions can be connected right now.")}
    />
  );
}

type AddProps = { providers: readonly Provider[]; accounts: readonly SubscriptionAccount[] };

function AddSubscription({ providers, accounts }: AddProps) {
  const { t, tf } = useT();
  const [tapped, setTapped] = useState<Provider>();
  const [typed, setTyped] = useState<Partial<Record<Provider, string>>>({});
  const close = useCloseScreen();
  const provider = providers.find((one) => one === tapped) ?? providers[0] ?? "chatgpt";
  const name = typed[provider] ?? nextSubName(accounts, provider);
  const nameError = subNameError(name, accounts);
  const notes = notesOn(provider);

  const signIn = useSubscriptionLogin({
    onDone(done) {
      showToast(tf("Connected {name}", { name: done.name ?? name }));
      close();
    },
    onError: showToast,
  });
  const { waiting, start, prompt } = signIn;
  return (
    <ToastPage>
      <Screen grouped>
        <Group label={t("Provider")}>
          {providers.map((one) => (
            <ProviderRow
              key={one}
              provider={one}
              chosen={one === provider}
              // The sign-in under way is for the chosen one.
              onPress={waiting ? undefined : () => setTapped(one)}
            />
          ))}
        </Group>
        <Group
          footer={
            <NameFooter error={nameError}>
              {t("Shown in the model list to tell accounts from the same provider apart.")}
            </NameFooter>
          }
        >
          <NameField value={name} onChange={(text) => setTyped({ ...typed, [provider]: text })} />
        </Group>
        <Inset top gap style={styles.action}>
          {notes ? <Caption center>{t(notes.use)}</Caption> : null}
          <Cta
            title={
              waiting
                ? t("Waiting for the browser…")
                : tf("Continue with {name}", { name: providerName(provider) })
            }
            waiting={waiting}
            disabled={waiting || !!nameError}
            onPress={() => start({ provider, name: name.trim() })}
          />
        </Inset>
        <SignInSteps signIn={signIn} offersRetry />
      </Screen>
      {prompt}
    </ToastPage>
  );
}

type ProviderRowProps = { provider: Provider; chosen: boolean; onPress?: () => void };

function ProviderRow({ provider, chosen, onPress }: ProviderRowProps) {
  const { t } = useT();
  const notes = notesOn(provider);
  return (
    <Row
      icon={<SourceLogo kind="subscription" mark={subscriptionMark(provider)} />}
      title={providerName(provider)}
      sub={[notes?.plans, notes?.only && t(notes.only)].filter(Boolean).join(" · ")}
      trailing={chosen ? <Tick /> : null}
      chevron={false}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({ action: { alignItems: "center" } });
