import type { SubscriptionProvider } from "@/core/contract/catalog";
import type { SubscriptionProviderValues } from "@/core/contract/values/subscriptions";
import { ownValue } from "@/core/ownValue";
import type { IconName } from "@/design/icons/iconSets";

/** Who sells the subscriptions that a user can connect. */
export const PROVIDER_NAMES = {
  claude: "Claude",
  chatgpt: "ChatGPT",
  opencode: "OpenCode",
  copilot: "GitHub Copilot",
  glm: "GLM",
} as const satisfies Record<(typeof SubscriptionProviderValues)[number], string>;

const SUBSCRIPTION_MARKS: Readonly<Record<string, IconName>> = {
  chatgpt: "pv-openai",
  claude: "pv-anthropic",
  grok: "vl-grok",
};

/** A provider that this client doesn't know goes by its id. */
export const providerName = (provider: string): string =>
  ownValue<string>(PROVIDER_NAMES, provider) ?? provider;

/** The mark of a subscription's provider; not every one has one. */
export const subscriptionMark = (provider: string) => ownValue(SUBSCRIPTION_MARKS, provider);

/** Those that the app can sign in with, of those that the service offers. */
export const loginProviders = (offered: readonly SubscriptionProvider[] = []) =>
  (["chatgpt", "claude"] as const).filter((provider) => offered.includes(provider));
