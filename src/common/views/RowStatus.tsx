import { NeedsTag, Spinner } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import type { RowState } from "@/timeline/labels/taskStatus";

/** The mark of a session's state alone, as for a folded group or a sub-session. */
export function RowStatus({ state }: { state: RowState }) {
  const { t } = useT();
  if (state === "running") return <Spinner size={RUNNING_RING} />;
  const tag = state && STATE_TAG[state];
  return tag ? <NeedsTag label={t(tag.label)} tone={tag.tone} /> : null;
}

type StateTag = { /** English, for `t`. */ label: string; tone?: "danger" };

/** What a state says in words; a session that runs has a turning ring instead. */
export const STATE_TAG: Readonly<Partial<Record<NonNullable<RowState>, StateTag>>> = {
  needs: { label: textKey("Needs input") },
  failed: { label: textKey("Failed"), tone: "danger" },
};

/** Diameter of the ring. */
export const RUNNING_RING = 13;
