import type { ModelChoiceGroup, ModelChoices } from "@/core/contract/catalog";
import { harnessLabel } from "@/data/models/harnesses";
import { groupKey, isSelectable, sourceKind, sourceSections } from "@/data/models/modelGroups";
import { groupLabel, sourceTitleSuffixes } from "@/data/models/sourceLabels";
import type { ModelCatalog } from "@/data/models/useModelCatalog";
import { plusSourceHidden, plusSourceStatus } from "@/data/plan/plusSource";
import type { IconName } from "@/design/icons/iconSets";
import type { Translator } from "@/i18n/translator";

export type SourceOption = {
  key: string;
  title: string;
  sub?: string;
  warn: boolean;
  logo: IconName;
  /** What a press picks; absent where nothing can be picked. */
  group?: ModelChoiceGroup;
};

export type SourceCard = { heading: string; options: SourceOption[] };

export const SOURCE_LOGOS = { plus: "client-plus", sub: "person", byok: "key" } as const;

/** The group's name, told apart from others of its kind that would read the same. */
export function groupTitle(
  group: ModelChoiceGroup,
  choices: ModelChoices | undefined,
  { t }: Translator,
): string {
  const kind = sourceKind(group.source);
  const alike = kind === "plus" ? [] : sourceSections(choices)[kind];
  return t(groupLabel(group)) + (sourceTitleSuffixes(alike).get(groupKey(group)) ?? "");
}

/** Every source of the user's by kind, also those that can't run this harness, with the reason. */
export function sourceCards(
  { choices, plus, quota }: Pick<ModelCatalog, "choices" | "plus" | "quota">,
  harness: string | undefined,
  translator: Translator,
): SourceCard[] {
  const { t, tf } = translator;
  const cannotRun = tf("Can’t run {harness}", { harness: harnessLabel(harness) });
  const status = plusSourceStatus(plus, quota);

  function option(group: ModelChoiceGroup): SourceOption {
    const kind = sourceKind(group.source);
    const usable = group.models?.some(isSelectable) ?? false;
    const unusable = usable ? undefined : cannotRun;
    const problem = group.degraded ? t("Temporarily unavailable") : unusable;
    const account = [group.plan_label, group.account_hint].filter(Boolean).join(" · ");
    const about = kind === "plus" ? status && t(status.key) : account;
    return {
      key: groupKey(group),
      title: groupTitle(group, choices, translator),
      sub: problem ?? (about || undefined),
      warn: problem !== undefined || (kind === "plus" && status?.warn === true),
      logo: SOURCE_LOGOS[kind],
      group: usable ? group : undefined,
    };
  }

  const sections = sourceSections(choices);
  const noPlanModels: SourceOption = {
    key: "plus",
    title: "Plus",
    sub: status?.warn ? t(status.key) : cannotRun,
    warn: true,
    logo: SOURCE_LOGOS.plus,
  };
  const plan = sections.plus.length > 0 ? sections.plus.map(option) : [noPlanModels];
  const unavailable = (choices?.unavailable_subscriptions ?? []).map(
    ({ source_ref, label, provider }): SourceOption => ({
      key: source_ref,
      title: label || provider,
      sub: cannotRun,
      warn: true,
      logo: SOURCE_LOGOS.sub,
    }),
  );
  return [
    { heading: "Plus", options: plusSourceHidden(plus) ? [] : plan },
    { heading: t("Subscriptions"), options: [...sections.sub.map(option), ...unavailable] },
    { heading: "BYOK", options: sections.byok.map(option) },
  ].filter(({ options }) => options.length > 0);
}
