import type { RouteName, RouteParams } from "@/common/navigation/routeNames";
import { within } from "@/core/api/abortable";
import type { ApiClient } from "@/core/api/apiClient";
import { isNotFound } from "@/core/api/errors";
import type { Notice } from "@/core/contract/notify";
import type { Scheduler } from "@/core/ports";
import { showToast } from "@/design/kit/overlays/toastStore";
import { t } from "@/i18n/t";
import { textKey } from "@/i18n/textKey";
import type { PushData } from "@/services/platform/push/pushPort";

/** A screen that a notice leads to. */
export type NoticeTarget = {
  [Name in RouteName]: undefined extends RouteParams[Name]
    ? { name: Name; params?: RouteParams[Name] }
    : { name: Name; params: RouteParams[Name] };
}[RouteName];

export const INBOX: NoticeTarget = { name: "Notifications" };

/** A session's bare id stands for a reference to the session. */
export const normalizeRef = (ref: string): string =>
  ref.startsWith("ses_") ? `session:${ref}` : ref;

/** Where a notice leads; null if nowhere. */
export function inboxTarget({
  ref,
  kind,
  project_id,
}: Pick<Notice, "ref" | "kind" | "project_id">): NoticeTarget | null {
  if (!ref) return null;
  const [type, id = ""] = normalizeRef(ref).split(":");
  switch (type) {
    case "sync_conflict":
      return { name: "Conflict", params: { projectId: project_id } };
    case "handoff":
      return { name: "Sync" };
    case "schedule_run":
      return { name: "Schedules" };
    case "schedule":
      return id ? { name: "ScheduleEdit", params: { scheduleId: id } } : { name: "Schedules" };
  }
  if (!id) return null;
  switch (type) {
    case "session":
      return { name: "Chat", params: { sessionId: id } };
    case "project":
    case "project_env":
      return { name: "Project", params: { projectId: id } };
    case "workspace":
      return kind === "desktop_traffic" ? { name: "Computer" } : null;
    case "subscription":
      return { name: "PlusManage" };
    default:
      return null;
  }
}

/** A push always leads somewhere: to the inbox, if not to a place of its own. */
export const pushTarget = (push: PushData): NoticeTarget => inboxTarget(push) ?? INBOX;

type TargetProbe = { kind: "session" | "project"; id: string; gone: string };

/** What has to be there still for a target to be worth opening. */
export function targetProbe(target: NoticeTarget): TargetProbe | null {
  if (target.name === "Chat") {
    return {
      kind: "session",
      id: target.params.sessionId,
      gone: textKey("This session was deleted"),
    };
  }
  if (target.name === "Project") {
    return {
      kind: "project",
      id: target.params.projectId,
      gone: textKey("This project was deleted"),
    };
  }
  return null;
}

/** On a poor connection the screen itself says more than a wait for the service, also that its session was deleted. */
const PROBE_MS = 1000;

type Opening = {
  api: ApiClient;
  timers: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  navigate(target: NoticeTarget): void;
  /** Asked when the service has answered: the user may have gone elsewhere, or signed out. */
  isWanted(): boolean;
  /** The service says that the target was deleted, which lists may not know. */
  gone?(): void;
};

/**
 * Opens a target, or says that it was deleted. Only the service's word for that counts: without a
 * connection the screen opens and tells by itself.
 */
export async function openNoticeTarget(target: NoticeTarget, opening: Opening): Promise<void> {
  const probe = targetProbe(target);
  const gone = probe !== null && (await isGone(probe, opening));
  if (gone) opening.gone?.();
  if (!opening.isWanted()) return;
  if (gone) showToast(t(probe.gone));
  else opening.navigate(target);
}

function isGone({ kind, id }: TargetProbe, { api, timers }: Opening): Promise<boolean> {
  const look = (signal: AbortSignal): Promise<unknown> => {
    const once = { retry: false, signal };
    return kind === "session"
      ? api.call("session.GetSession", { session_id: id }, once)
      : api.call("project.GetProject", { project_id: id }, once);
  };
  return within(timers, PROBE_MS, look).then(() => false, isNotFound);
}
