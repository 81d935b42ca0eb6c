import { Fragment } from "react";
import type { ModelChoiceGroup } from "@/core/contract/catalog";
import { harnessLabel } from "@/data/models/harnesses";
import { pickGroup } from "@/data/models/modelDraft";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import type { ModelPagesProps } from "./modelPagesProps";
import { MsCard, MsFoot, MsLabel } from "./ms/MsCard";
import { MsOption } from "./ms/MsOption";
import { sourceCards } from "./sourceOptions";

/** Who pays for the model: the plan, a subscription or a key. */
export function SourcePage({ harness, draft, onDraft, onPage, ...catalog }: ModelPagesProps) {
  const locale = useLocale();
  const translator = useT();
  const { t, tf } = translator;
  const choose = (group: ModelChoiceGroup) => {
    onDraft(pickGroup(draft, group), "source");
    onPage("main");
  };
  const notes = [
    tf("Accounts that can’t run {harness} are dimmed.", { harness: harnessLabel(harness) }),
    t("New sessions start on your default source (Settings › Models & keys)."),
  ];
  return (
    <>
      {sourceCards(catalog, harness, translator).map(({ heading, options }, index) => (
        <Fragment key={heading}>
          <MsLabel first={index === 0}>{heading}</MsLabel>
          <MsCard first label={heading}>
            {options.map(({ key, group, ...option }) => (
              <MsOption
                key={key}
                {...option}
                selected={key === draft.group}
                disabled={!group}
                onPress={group && (() => choose(group))}
              />
            ))}
          </MsCard>
        </Fragment>
      ))}
      <MsFoot>{notes.join(locale === "zh-CN" ? "" : " ")}</MsFoot>
    </>
  );
}
