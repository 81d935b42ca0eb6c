import type { RowState } from "@/data/feed/sessionItems";
import { NeedsTag, Spinner } from "@/design";
import { useT } from "@/i18n/useT";
import { RUNNING_RING, STATE_TAG } from "./stateTag";

/** The mark of a session's state alone, as for a folded group. */
export function RowStatus({ state }: { state: RowState }) {
  const { t } = useT();
  if (state === "running") return <Spinner size={RUNNING_RING} />;
  const tag = state && STATE_TAG[state];
  return tag ? <NeedsTag label={t(tag.label)} tone={tag.tone} /> : null;
}
