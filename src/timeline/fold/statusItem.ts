import type { SessionEvent } from "@/core/contract/session";
import { egressGuardMsg } from "../notices/egressGuard";
import { ENV_RECOVERED_MSG, ENV_WAITING_MSG, envWaitNote } from "../notices/envWait";
import { regroupNote, regroupNoteMsg } from "../notices/regroupNote";
import { timerEventMsg, timerEventTone } from "../notices/timerEvent";
import { desktopControlNoticeMsg } from "./desktopControl";
import type { ScheduleRecord, StatusPayload, TimerEventRecord } from "./eventPayloads";
import type { FoldItem, NoticeItem, ScheduleItem } from "./foldItem";
import { modelSwitchItem } from "./modelSwitchItem";
import { noticeItem } from "./noticeItem";
import type { TimelineIndex } from "./timelineIndex";

/** What the timeline shows for a status that is no turn's start or end, as things stand now. */
export function statusItem(
  event: SessionEvent,
  payload: StatusPayload,
  index: TimelineIndex,
): FoldItem | undefined {
  const key = `s${event.seq}`;
  switch (payload.status) {
    case "schedule_draft":
      return payload.schedule_draft && scheduleItem(event.seq, payload.schedule_draft, index);
    case "timer_event":
      return payload.timer_event && timerItem(key, event.seq, payload.timer_event, index);
    case "environment_waiting":
      return envWaitItem(key, event.seq, payload, index);
    case "egress_guard":
      return egressItem(event, payload, index);
    case "desktop_control_ended": {
      const control = payload.desktop_control;
      if (!control) return undefined;
      const msg = desktopControlNoticeMsg(control.duration_seconds ?? 0);
      return { ...noticeItem(key, "info", msg), icon: "mouse" };
    }
    case "session_regrouped": {
      const note = index.regroupUndone.has(event.seq) ? undefined : regroupNote(payload.regroup);
      if (!note) return undefined;
      return { ...noticeItem(key, "info", regroupNoteMsg(note)), icon: "folder", regroup: note };
    }
    case "model_switched":
      return modelSwitchItem(key, payload);
    default:
      return undefined;
  }
}

/** Later changes of the task show at its first draft. */
function scheduleItem(seq: number, draft: ScheduleRecord, index: TimelineIndex): ScheduleItem {
  const id = draft.task_id;
  const item: ScheduleItem = { kind: "schedule", key: `sch-${id}`, draft, revision: 0 };
  if (index.scheduleDraft.get(id) !== seq) return item;
  const changes = index.scheduleRev.get(id);
  if (changes) {
    item.revision = changes.revision;
    item.lastUpdate = changes.lastUpdate;
  }
  const deleted = index.scheduleDeleted.get(id);
  if (deleted) item.deleted = deleted;
  return item;
}

function timerItem(
  key: string,
  seq: number,
  event: TimerEventRecord,
  index: TimelineIndex,
): NoticeItem {
  const item = noticeItem(key, timerEventTone(event), timerEventMsg(event));
  item.timer = { taskId: event.task_id };
  if (event.action) item.timer.action = event.action;
  if (event.action === "expiring" && index.timerLatest.get(event.task_id) === seq) {
    item.timer.renewable = true;
  }
  return item;
}

function envWaitItem(
  key: string,
  seq: number,
  payload: StatusPayload,
  index: TimelineIndex,
): NoticeItem | undefined {
  const note = envWaitNote(payload.environment_wait);
  if (!note) return undefined;
  if (note.state === "recovered") {
    return { ...noticeItem(key, "info", ENV_RECOVERED_MSG), icon: "info", envWait: note };
  }
  if (index.envWaitClosed.has(seq)) return undefined;
  return { ...noticeItem(key, "info", ENV_WAITING_MSG), icon: "loader", envWait: note };
}

/** Of the events about one notice only the latest shows. */
function egressItem(
  event: SessionEvent,
  payload: StatusPayload,
  index: TimelineIndex,
): NoticeItem | undefined {
  const guard = payload.egress_guard;
  if (!guard) return undefined;
  const id = guard.notice_id;
  if (id && index.egressLatest.get(id) !== event.seq) return undefined;
  const msg = egressGuardMsg(guard, event.created_at);
  return { ...noticeItem(id ? `eg-${id}` : `s${event.seq}`, "warning", msg), icon: "info" };
}
