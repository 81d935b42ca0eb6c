import { effortSpec, effortText } from "@/data/models/efforts";
import { findGroup, findModel } from "@/data/models/modelGroups";
import { Switch } from "@/design";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import type { ModelPagesProps } from "./modelPagesProps";
import { radazevidAllowed } from "./modelPick";
import { MsCard, MsFoot } from "./ms/MsCard";
import { MsOption, MsPill } from "./ms/MsOption";
import { MsRow } from "./ms/MsRow";

/** How hard the picked model thinks, and whether it may split its task. */
export function EffortPage({ choices, caps, draft, onDraft, onPage, ...props }: ModelPagesProps) {
  const locale = useLocale();
  const { t } = useT();
  const group = findGroup(choices, draft.group);
  const model = findModel(group, draft.model);
  const { title, footer, levels, recommended } = effortSpec(model);
  const choose = (effort: string) => {
    onDraft({ ...draft, effort }, "effort");
    onPage("main");
  };
  const aboutRadazevid = [
    t("Splits the task into parallel sub-tasks."),
    group?.source === "user_subscription"
      ? t("Uses your subscription quota faster.")
      : t("Billed by tokens; usage rises noticeably."),
  ];

  return (
    <>
      <MsCard first label={t(title)}>
        {levels.map(({ value, label, warn, note }) => (
          <MsOption
            key={value}
            title={effortText(label, locale)}
            pills={
              <>
                {value === recommended ? <MsPill tone="badge" label={t("Recommended")} /> : null}
                {warn ? <MsPill tone="warn" label={t(warn)} /> : null}
                {note ? <MsPill label={t(note)} /> : null}
              </>
            }
            selected={value === draft.effort}
            checkSize={20}
            onPress={() => choose(value)}
          />
        ))}
      </MsCard>
      <MsFoot>{t(footer)}</MsFoot>
      {radazevidAllowed(caps, model) ? (
        <>
          <MsCard>
            <MsRow
              label="Radazevid"
              trailing={
                <Switch
                  label="Radazevid"
                  value={props.radazevid}
                  onValueChange={props.onRadazevid}
                />
              }
            />
          </MsCard>
          <MsFoot>{aboutRadazevid.join(locale === "zh-CN" ? "" : " ")}</MsFoot>
        </>
      ) : null}
    </>
  );
}
