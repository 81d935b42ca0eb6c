/*
 * Turns a model choice group into the words shown for it: a title, a suffix that tells groups with
 * equal titles apart, and a note on who pays. The title feeds the other two, as part of what makes
 * groups alike and as the name in the subscription note. Nothing is translated here: callers get
 * text keys, some with placeholders to fill.
 */
import type { ModelChoiceGroup } from "@/core/contract/catalog";
import { textKey } from "@/i18n/textKey";
import type { TextValues } from "@/i18n/translator";
import { groupKey, sourceKind } from "./modelGroups";

/** Those who sell subscriptions. */
export const PROVIDER_LABELS: ReadonlyMap<string, string> = new Map([
  ["chatgpt", "ChatGPT"],
  ["claude", "Claude"],
  ["opencode", "OpenCode"],
  ["copilot", "Copilot"],
  ["glm", "GLM"],
]);

export const VENDOR_NAMES: ReadonlyMap<string, string> = new Map([
  ["anthropic", "Anthropic"],
  ["openai", "OpenAI"],
  ["google", "Google"],
  ["deepseek", "DeepSeek"],
  ["moonshot", "Moonshot"],
  ["qwen", "Qwen"],
  ["zhipu", "Zhipu"],
  ["xai", "xAI"],
  ["meta", "Meta"],
  ["mistral", "Mistral"],
  ["minimax", "MiniMax"],
]);

/** To be translated where it is shown. */
export function groupLabel({ label, source, provider }: ModelChoiceGroup): string {
  if (label) return label;
  if (source === "managed_quota_key") return "Plus";
  // A provider that the table lacks is shown by its raw id.
  if (provider) return PROVIDER_LABELS.get(provider) ?? provider;
  return source === "gateway_issued" ? "{brand}" : textKey("API key");
}

/** What to put behind the titles of groups that would read the same, by their keys. */
export function sourceTitleSuffixes(groups: readonly ModelChoiceGroup[]): Map<string, string> {
  const identity = (group: ModelChoiceGroup) =>
    JSON.stringify([groupLabel(group), group.plan_label ?? "", group.account_hint ?? ""]);
  // A vendor that the table lacks counts as none, so its groups get a bare number.
  const vendorOf = (group: ModelChoiceGroup) => VENDOR_NAMES.get(group.vendor ?? "");

  const suffixes = new Map<string, string>();
  for (const group of groups) {
    const alike = groups.filter((other) => identity(other) === identity(group));
    if (alike.length < 2) continue;
    const vendor = vendorOf(group);
    const place = alike.indexOf(group) + 1;
    const shared = alike.some((other) => other !== group && vendorOf(other) === vendor);
    // Three alike groups of anthropic, openai and openai get "Anthropic", "OpenAI 2" and "OpenAI
    // 3": the place counts among all that are alike, and is left out where the vendor alone tells
    // the group apart.
    const mark = vendor && shared ? `${vendor} ${place}` : (vendor ?? place);
    suffixes.set(groupKey(group), ` · ${mark}`);
  }
  return suffixes;
}

/** Who pays for the group's models. `on`: the user has the plan; `out`: its quota is used up. */
export function billingNote(
  group: ModelChoiceGroup | undefined,
  { on, out }: { on: boolean; out: boolean },
): { key: string; vars?: TextValues } | undefined {
  if (!group) return undefined;
  switch (sourceKind(group.source)) {
    case "sub":
      return {
        key: textKey("Uses your {name} {plan} subscription."),
        vars: { name: groupLabel(group), plan: group.plan_label ?? "" },
      };
    case "byok":
      return group.account_hint
        ? { key: textKey("Billed to your API key {key}"), vars: { key: group.account_hint } }
        : { key: textKey("Billed by tokens.") };
    case "plus":
      // `out` matters just for those who have the plan; without it there is no note.
      if (!on) return undefined;
      return {
        key: out
          ? textKey("Plus model quota is used up for this period.")
          : textKey("Included in Plus."),
      };
  }
}
