import type { ByokConfig, ModelConfig } from "@/core/contract/account";
import type { IconName } from "@/design/icons/iconSets";
import { textKey } from "@/i18n/textKey";
import { type PlusView, plusOn } from "../plan/plusView";
import { keyProviderMark, providerOfBase } from "./keyProviders";
import { BASE_URL_NAMES } from "./keyProviderTable";
import { subscriptionMark } from "./subscriptionProviders";

/** Something that pays for models, as the pages list it. */
export type SourceItem = {
  id: string;
  kind: "plus" | "subscription" | "key";
  name: string;
  sub: string;
  mark?: IconName;
};

/** All keys, the plan's among them. */
function byokList({ byoks, byok }: ModelConfig): readonly ByokConfig[] {
  if (byoks?.length) return byoks;
  return byok ? [byok] : [];
}

/** It comes with the plan. */
const isManaged = ({ managed_by }: ByokConfig) => managed_by === "system";

/** The plan's key, and the user's own. */
export function splitByoks(config: ModelConfig): {
  managed: ByokConfig | undefined;
  keys: readonly ByokConfig[];
} {
  const all = byokList(config);
  return { managed: all.find(isManaged), keys: all.filter((key) => !isManaged(key)) };
}

export function keyName({ label, base_url = "" }: ByokConfig): string {
  const named = BASE_URL_NAMES.find(([, ...hosts]) =>
    hosts.some((host) => base_url.includes(host)),
  );
  const host = base_url.replace(/^https?:\/\//, "").replace(/\/.*$/s, "");
  return label?.trim() || named?.[0] || host || "API key";
}

/** Only for a provider's very own address; a key for another path there is named after it all the same. */
export const keyMark = ({ base_url = "" }: ByokConfig) =>
  keyProviderMark(providerOfBase(base_url)?.id);

/** Everything that pays for models. `planOn`: the plan is one of them. */
export function sourceItems(config: ModelConfig, planOn: boolean): SourceItem[] {
  return [
    ...(planOn
      ? [{ id: "plus", kind: "plus", name: "Plus", sub: textKey("Included in Plus") } as const]
      : []),
    ...(config.subscriptions ?? []).map(
      ({ account_id, name = "", provider = "", plan_label = "" }): SourceItem => ({
        id: account_id,
        kind: "subscription",
        name,
        sub: plan_label,
        mark: subscriptionMark(provider),
      }),
    ),
    ...splitByoks(config).keys.map(
      (key): SourceItem => ({
        id: key.byok_id ?? key.credential_ref ?? "",
        kind: "key",
        name: keyName(key),
        sub: key.masked_key ?? "",
        mark: keyMark(key),
      }),
    ),
  ];
}

const RANKS = { plus: 0, subscription: 1, key: 2 } as const;

/** As the service uses them up. */
export const orderSources = (sources: readonly SourceItem[]): SourceItem[] =>
  [...sources].sort((a, b) => RANKS[a.kind] - RANKS[b.kind]);

/** Whether a turn whose source runs out goes on with the next one. It takes a key of the user's own. */
export const movesOn = (config: ModelConfig): boolean =>
  config.fallback_to_managed === true && splitByoks(config).keys.length > 0;

/** Whether the plan counts as on. Until it has loaded itself, its key tells. */
export function isPlanOn(view: PlusView | undefined, config: ModelConfig): boolean {
  return view ? plusOn(view) : splitByoks(config).managed?.availability === "included";
}
