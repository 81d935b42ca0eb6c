import type { SessionEvent } from "@/core/contract/session";
import type { StatusPayload } from "./eventPayloads";
import { endApprovals } from "./indexApprovals";
import { mark } from "./marks";
import type { TimelineIndex } from "./timelineIndex";

export function indexStatus(
  index: TimelineIndex,
  event: SessionEvent,
  payload: StatusPayload,
  marks: number[],
): void {
  const { seq } = event;
  endApprovals(index, event, payload, marks);
  switch (payload.status) {
    case "turn_started":
      index.planTurnSeq = seq;
      break;
    case "session_regrouped": {
      const undone = payload.regroup?.undo_of_seq;
      if (typeof undone !== "number" || index.regroupUndone.has(undone)) break;
      index.regroupUndone.add(undone);
      marks.push(undone);
      break;
    }
    case "timer_event":
      if (payload.timer_event) {
        replaceLatest(index.timerLatest, payload.timer_event.task_id, seq, marks);
      }
      break;
    case "egress_guard":
      if (payload.egress_guard?.notice_id) {
        replaceLatest(index.egressLatest, payload.egress_guard.notice_id, seq, marks);
      }
      break;
    case "schedule_draft":
    case "schedule_updated":
    case "schedule_deleted":
      indexSchedule(index, seq, payload, marks);
  }
}

function replaceLatest(
  latest: Map<string, number>,
  id: string,
  seq: number,
  marks: number[],
): void {
  mark(marks, latest.get(id));
  latest.set(id, seq);
}

/** What happens to a task shows at its first draft; before that there is nothing to show it at. */
function indexSchedule(
  index: TimelineIndex,
  seq: number,
  payload: StatusPayload,
  marks: number[],
): void {
  const { schedule_draft: draft, schedule_updated: update, schedule_deleted: deleted } = payload;
  if (payload.status === "schedule_draft") {
    if (draft && !index.scheduleDraft.has(draft.task_id)) {
      index.scheduleDraft.set(draft.task_id, seq);
    }
  } else if (payload.status === "schedule_updated") {
    const drafted = index.scheduleDraft.get(update?.task_id ?? "");
    if (!update || drafted === undefined) return;
    const revision = (index.scheduleRev.get(update.task_id)?.revision ?? 0) + 1;
    index.scheduleRev.set(update.task_id, { revision, lastUpdate: update });
    marks.push(drafted);
  } else {
    const drafted = index.scheduleDraft.get(deleted?.task_id ?? "");
    if (!deleted || drafted === undefined) return;
    index.scheduleDeleted.set(deleted.task_id, deleted);
    marks.push(drafted);
  }
}
