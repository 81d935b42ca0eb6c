/*
 * Turns the reasoning efforts that a model lists into the texts of an effort picker. Vendor and
 * name decide the family, the family brings title, footer, labels, warnings and notes, and these
 * are joined to the model's own values in the model's order. The texts stay dictionary keys until
 * they are translated for a locale.
 */
import type { ModelChoice } from "@/core/contract/catalog";
import { ownValue } from "@/core/ownValue";
import type { Locale } from "@/i18n/locale";
import { textKey } from "@/i18n/textKey";
import { translatorFor } from "@/i18n/translator";
import { MODEL_NAME_VENDORS } from "./modelNames";

/** Each family of models has its own words for how hard it thinks. */
export type EffortFamily = "claude" | "codex" | "other";

/** The texts are keys; a label is shown through `effortText`. */
export type EffortLevel = { value: string; label: string; warn?: string; note?: string };

export type EffortSpec = {
  family: EffortFamily;
  title: string;
  footer: string;
  recommended?: string;
  levels: readonly EffortLevel[];
};

type ByEffort = Readonly<Record<string, string>>;

const USUAL_LABELS = {
  low: textKey("Low"),
  medium: textKey("Medium"),
  high: textKey("High"),
  max: textKey("Max"),
};
/**
 * The claude labels leave these two out, so a Claude model that lists "minimal" shows the raw
 * value.
 */
const OUTER_LABELS = { minimal: textKey("Minimal"), ultra: textKey("Ultra") };

/**
 * Later entries win: for codex, "Light" replaces the usual "Low". It has to stay spelt as
 * effortKey compares it, or Chinese gets the word for a light colour.
 */
export const EFFORT_LABELS: Readonly<Record<EffortFamily, ByEffort>> = {
  claude: { ...USUAL_LABELS, xhigh: textKey("Extra") },
  codex: { ...USUAL_LABELS, ...OUTER_LABELS, low: "Light", xhigh: textKey("Extra High") },
  other: { ...USUAL_LABELS, ...OUTER_LABELS, xhigh: textKey("Extra high") },
};

const FAMILY_TEXTS: Readonly<
  Record<EffortFamily, { title: string; footer: string; warns?: ByEffort; notes?: ByEffort }>
> = {
  claude: {
    title: textKey("Effort"),
    footer: textKey(
      "Higher effort means more thorough responses, but takes longer and uses your limits faster.",
    ),
    warns: { max: textKey("5× or more usage") },
  },
  codex: {
    title: textKey("Reasoning effort"),
    footer: textKey(
      "More reasoning gives more thorough answers, but is slower and uses more. Max and Ultra are for the hardest tasks.",
    ),
    notes: { ultra: textKey("Parallel subagents") },
  },
  other: {
    title: textKey("Reasoning effort"),
    footer: textKey("Higher effort reasons longer before answering."),
  },
};

/**
 * Claude is tried first, and a name can outweigh the vendor: "gpt-6" from the vendor "qwen" is
 * codex. With neither vendor nor name the family is "other".
 */
export function effortFamily(vendor: string | undefined, name = ""): EffortFamily {
  if (vendor === "anthropic" || MODEL_NAME_VENDORS.anthropic.test(name)) return "claude";
  return vendor === "openai" || MODEL_NAME_VENDORS.openai.test(name) ? "codex" : "other";
}

export function effortSpec(model: ModelChoice | undefined): EffortSpec {
  const family = effortFamily(model?.vendor, model?.name);
  const { title, footer, warns, notes } = FAMILY_TEXTS[family];
  const levels = (model?.reasoning_efforts ?? []).map((value) => ({
    value,
    label: ownValue(EFFORT_LABELS[family], value) ?? value,
    warn: warns && ownValue(warns, value),
    note: notes && ownValue(notes, value),
  }));
  // The default is passed on as the model states it, even if it isn't among the levels.
  return { family, title, footer, recommended: model?.default_effort, levels };
}

/**
 * Gives a key, not a translated text. An effort that the model doesn't list comes back as it is,
 * and a missing one as an empty string.
 */
export function effortLabel(model: ModelChoice | undefined, effort: string | undefined): string {
  if (!effort) return "";
  return effortSpec(model).levels.find(({ value }) => value === effort)?.label ?? effort;
}

/** The dictionary's "Light" is the opposite of "Dark". */
export function effortKey(label: string, locale: Locale): string {
  return locale === "zh-CN" && label === "Light" ? textKey("Light (reasoning effort)") : label;
}

/** A component hands in what `useLocale` gives. */
export function effortText(label: string, locale: Locale): string {
  return translatorFor(locale).t(effortKey(label, locale));
}
