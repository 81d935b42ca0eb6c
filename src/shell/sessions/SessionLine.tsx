import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { RUNNING_RING, STATE_TAG } from "@/common/views/RowStatus";
import type { SessionItem } from "@/data/feed/sessionItems";
import { shortTime, titleOf } from "@/data/feed/sessionTexts";
import { Spinner, ThreadRow, type ThreadRowProps } from "@/design";
import { useT } from "@/i18n/useT";
import { sessionActivity } from "@/timeline/labels/sessionOrder";

export type SessionLineProps = { item: SessionItem } & Pick<
  ThreadRowProps,
  "onPress" | "onLongPress" | "actions" | "indent" | "selected" | "clear"
>;

/** One listed session: its title, the mark of its state, and when something last happened. */
export function SessionLine({ item, ...row }: SessionLineProps) {
  const translator = useT();
  const now = useNow(MINUTE);
  const { session, state } = item;
  const tag = state && STATE_TAG[state];
  return (
    <ThreadRow
      {...row}
      title={titleOf(session, translator)}
      time={shortTime(sessionActivity(session), now, translator)}
      needs={tag && translator.t(tag.label)}
      needsTone={tag?.tone}
      status={state === "running" ? <Spinner size={RUNNING_RING} /> : undefined}
    />
  );
}
