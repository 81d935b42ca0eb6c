import type { ModelChoiceGroup } from "@/core/contract/catalog";
import { effortLabel, effortSpec, effortText } from "@/data/models/efforts";
import { harnessIcon, harnessLabel } from "@/data/models/harnesses";
import { fitEffort } from "@/data/models/modelDraft";
import { findGroup, findModel, isSelectable } from "@/data/models/modelGroups";
import { modelName } from "@/data/models/modelNames";
import { billingNote } from "@/data/models/sourceLabels";
import { isUsedUp, plusOnOf } from "@/data/plan/plusSource";
import { Icon, useTheme } from "@/design";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import type { ModelPagesProps } from "./modelPagesProps";
import { MsCard, MsFoot } from "./ms/MsCard";
import { MsOption } from "./ms/MsOption";
import { MsRow, MsValue } from "./ms/MsRow";
import { groupTitle, SOURCE_LOGOS } from "./sourceOptions";

/** The whole pick at a glance; the model is chosen right here, the rest on pages of their own. */
export function MainPage(props: ModelPagesProps) {
  const { harness, harnessChoice, choices, caps, draft, onPage } = props;
  const { color } = useTheme();
  const locale = useLocale();
  const translator = useT();
  const { t } = translator;
  const group = findGroup(choices, draft.group);
  const model = findModel(group, draft.model);
  const efforts = effortSpec(model);
  const effort = [
    effortText(effortLabel(model, draft.effort), locale),
    props.radazevid && caps?.supports_radazevid ? "Radazevid" : "",
  ];

  return (
    <>
      <MsCard first>
        <MsRow
          label="Harness"
          value={<MsValue icon={harnessIcon(harness)} text={harnessLabel(harness)} />}
          onPress={harnessChoice && (() => onPage("harness"))}
          trailing={
            harnessChoice ? null : <Icon name="lock" size={16} color={color.textTertiary} />
          }
        />
        <MsRow
          label={t("Source")}
          value={
            <MsValue
              icon={group?.source === "managed_quota_key" ? SOURCE_LOGOS.plus : undefined}
              text={group ? groupTitle(group, choices, translator) : t("Choose")}
            />
          }
          onPress={() => onPage("source")}
        />
      </MsCard>
      <MsFoot>{t("Harness is locked after the first message")}</MsFoot>
      {group ? (
        <Models {...props} group={group} />
      ) : (
        <MsFoot>
          {t("This model isn’t in your sources any more. Choose a source to continue.")}
        </MsFoot>
      )}
      {efforts.levels.length > 0 ? (
        <MsCard>
          <MsRow
            label={t(efforts.title)}
            value={effort.filter(Boolean).join(" · ")}
            onPress={() => onPage("effort")}
          />
        </MsCard>
      ) : null}
    </>
  );
}

function Models({
  group,
  draft,
  onDraft,
  plus,
  quota,
}: ModelPagesProps & { group: ModelChoiceGroup }) {
  const { t, tf } = useT();
  const billing = billingNote(group, { on: plusOnOf(plus), out: isUsedUp(quota) });
  const whyNot = (cause: string | undefined) =>
    cause === "plan_required" ? t("Needs a higher plan") : t("Not available with this harness");
  return (
    <>
      <MsCard label={t("Model")}>
        {group.models?.map((model) => (
          <MsOption
            key={model.name}
            title={modelName(model)}
            sub={isSelectable(model) ? undefined : whyNot(model.choice_unavailable_cause)}
            warn
            disabled={!isSelectable(model)}
            selected={model.name === draft.model}
            checkSize={20}
            onPress={() => onDraft(fitEffort({ ...draft, model: model.name }, model), "model")}
          />
        ))}
      </MsCard>
      {/* A subscription without a plan's name would leave two spaces. */}
      {billing ? <MsFoot>{tf(billing.key, billing.vars ?? {}).replace("  ", " ")}</MsFoot> : null}
    </>
  );
}
