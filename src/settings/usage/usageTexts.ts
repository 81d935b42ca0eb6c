import { ownValue } from "@/core/ownValue";
import type { IconName } from "@/design/icons/iconSets";
import { textKey } from "@/i18n/textKey";
import { modelMark } from "../models/modelVendors";
import { type PROVIDER_NAMES, subscriptionMark } from "../models/subscriptionProviders";
import type { UsageRow } from "./usageRows";

/** The icon of a row; a logo is drawn a little larger than a glyph. */
export type RowMark = { name: IconName; logo: boolean };

const logoOr = (mark: IconName | undefined, glyph: IconName): RowMark =>
  mark ? { name: mark, logo: true } : { name: glyph, logo: false };

/** As in "33%"; empty where there is no whole. */
export const share = (part: number, whole: number) =>
  whole > 0 ? `${Math.round((part / whole) * 100)}%` : "";

/** As in "$1.25"; with "≈" where some requests have no price. */
export function fmtCost(cost: number | null, uncosted = 0): string {
  if (cost === null) return "—";
  return `${uncosted > 0 ? "≈" : ""}$${(cost / 1e6).toFixed(2)}`;
}

type Names = typeof PROVIDER_NAMES;

const SUBSCRIPTIONS: { readonly [Provider in keyof Names]: `${Names[Provider]} subscription` } = {
  claude: textKey("Claude subscription"),
  chatgpt: textKey("ChatGPT subscription"),
  opencode: textKey("OpenCode subscription"),
  copilot: textKey("GitHub Copilot subscription"),
  glm: textKey("GLM subscription"),
};

/** Who or what paid, for `t`. */
export function sourceLabel({ key, provider = "" }: UsageRow): string {
  if (key === "platform") return "{brand}";
  if (key === "byok") return textKey("Your API keys");
  if (key !== "subscription") return key || textKey("Unknown");
  return ownValue<string>(SUBSCRIPTIONS, provider) ?? textKey("AI subscription");
}

export function sourceMark({ key, provider = "" }: UsageRow): RowMark {
  if (key === "platform") return { name: "corvane-color", logo: true };
  if (key === "byok") return { name: "key", logo: false };
  return logoOr(key === "subscription" ? subscriptionMark(provider) : undefined, "repeat");
}

export const modelRowMark = ({ key }: UsageRow): RowMark => logoOr(modelMark(key), "sparkles");
