/*
 * Fills one user's inbox with past notices from three sources: a fixed table, a daily schedule and
 * the sessions that wait at the moment. All go through `notifications.record`, which stores them
 * without telling sockets or phones. Times count back from the service clock, and the sessions
 * have to be in the service before this runs, or their notices are left out. The order of the
 * three steps doesn't matter for the list, since `record` sorts after each insertion.
 */
import { mara } from "../accounts/people";
import { DAY, HOUR, isoTime, MINUTE } from "../clock";
import type { Pair } from "../language";
import type { LocalService } from "../localService";
import { CLOUD_NAME } from "../machines/machines";
import type { NoticeKind } from "./noticeKinds";
import type { NewNotice } from "./notifications";
import { isWaiting, noticeOf, waitingKind } from "./sessionNotices";

/**
 * `hoursAgo` may be a fraction: 0.6 is 36 minutes ago. A plain string as `name` becomes the title
 * in both languages, while a `Pair` gives one for each. Without a `summary` the notice says what
 * its kind says.
 */
type Entry = [
  hoursAgo: number,
  kind: NoticeKind,
  ref: string | undefined,
  name: string | Pair,
  more?: Pick<NewNotice, "summary" | "project_id"> & { unread?: boolean },
];

/**
 * A `Pair`, because this title differs by language; both notices about the subscription share it.
 */
const PLUS: Pair = { zh: "Plus 订阅", en: "Plus plan" };
/**
 * Three entries share this ref, so marking notices read by it takes them all at once.
 */
const WORKSPACE = `workspace:${mara.workspace_id}`;

/** Notices of every kind, with every kind of place that one leads to. */
const NOTICES: readonly Entry[] = [
  [0.6, "session_failed", "session:ses_invoices", "Move last year’s invoices to the new folder"],
  [1.7, "sync_conflict", "sync_conflict:cnf_sowing", "seed-library", { project_id: "prj_seeds" }],
  [2.5, "session_completed", "ses_seasons", "按季节整理菜谱"],
  [5, "usage_threshold", "subscription:sub_mara", PLUS],
  [9, "session_completed", "session:ses_scratch", "Try out the new fonts", { unread: true }],
  [20, "session_completed", "session:ses_search", "Find recipes by plural"],
  [22, "secret_leak", "project:prj_cookbook", "cookbook"],
  [26, "session_completed", "session:ses_choir", "Autumn letter to the choir"],
  [29, "session_completed", "session:ses_books", "旧书交换会的报名页面"],
  [
    33,
    "alert",
    undefined,
    {
      zh: "周日凌晨两点到五点之间，云主机会更新并重新启动，正在运行的任务会先保存进度，重启后自动接着运行",
      en: "On Sunday between two and five in the morning the cloud computer is updated and restarts; tasks that run then are saved first and go on by themselves",
    },
    {
      unread: true,
      summary: {
        zh: "你不需要做任何事。如果有不能中断的任务，例如正在打印的海报或正在发送的邮件，请在周六晚上之前完成，或者把它移到另一台设备上继续。",
        en: "There is nothing that you need to do. If something must not be interrupted, such as a poster that is being printed or a newsletter that is being sent, finish it by Saturday evening or move it to another device.",
      },
    },
  ],
  [47, "takeover_required", WORKSPACE, CLOUD_NAME],
  [51, "schedule_failed", "schedule_run:run_frost", "Warn of frost"],
  [52, "schedule_paused", "schedule:sch_frost", "Warn of frost"],
  [70, "session_failed", "session:ses_packets", "Find a printer for the seed packets"],
  [75, "env_missing", "project_env:prj_tides", "tide-clock"],
  [76, "repair_result", "project_env:prj_tides", "tide-clock"],
  [97, "handoff_failed", "handoff:hnd_garden", "Plan the school garden"],
  [98, "session_interrupted", "session:ses_garden", "Plan the school garden"],
  [121, "session_completed", "session:ses_cat", "Ten names for a library cat"],
  [145, "approval", "session:ses_birds", "一周观鸟记录"],
  [169, "session_completed", "session:ses_swap", "A poster for the seed swap"],
  [170, "question", "session:ses_swap", "A poster for the seed swap"],
  [200, "desktop_traffic", WORKSPACE, CLOUD_NAME],
  [240, "session_completed", "session:ses_minutes", "Minutes of Tuesday’s meeting"],
  [290, "expiring", "project:prj_thesis", "thesis"],
  [340, "sync_conflict", "sync_conflict:cnf_thesis", "thesis", { project_id: "prj_thesis" }],
  [410, "retention_expiring", "project:prj_weather", "weather-log"],
  [480, "session_completed", "session:ses_seeds", "Put the seed library online"],
  [481, "approval", "session:ses_seeds", "Put the seed library online"],
  [530, "environment_ready", "project:prj_benches", "bench-map"],
  [600, "subscription", "subscription:sub_mara", PLUS],
  [640, "session_failed", "session:ses_old_minutes", "Minutes of January"],
  [700, "environment_ready", WORKSPACE, CLOUD_NAME],
];

/** A month of notices, nearly all read, so that the inbox has several pages. Nobody else has any. */
export function seedBusyNotices({ notifications, sessions, clock }: LocalService): void {
  const now = clock.wall();
  // A notice counts as read twenty minutes after it came, unless it is to stay unread. The newest
  // read entry is 36 minutes old, so it was read 16 minutes ago; one younger than twenty minutes
  // would get a `read_at` in the future.
  const record = (notice: NewNotice, at: number, unread = false) =>
    notifications.record(mara.user_id, notice, at, unread ? undefined : isoTime(at + 20 * MINUTE));
  // `unread` is split off here because it steers `record` and is no field of a notice. The default
  // `{}` serves the entries that have no fifth element.
  for (const [hoursAgo, kind, ref, name, { unread, ...more } = {}] of NOTICES) {
    record({ kind, ref, name, ...more }, now - hoursAgo * HOUR, unread);
  }
  // Days 1 to 29 give 29 notices, which with the 33 of the table make 62: more than two pages of
  // 30.
  for (let day = 1; day < 30; day += 1) {
    const tides = { ref: "schedule:sch_tides", name: "Fetch tomorrow’s tides" };
    // Days 9, 18 and 27 fail; the other 26 complete.
    const kind = day % 9 === 0 ? "schedule_failed" : "schedule_completed";
    // Three hours later than full days back: day 1 lies 21 hours ago, day 2 lies 45.
    record({ ...tides, kind }, now - day * DAY + 3 * HOUR);
  }
  // Whatever waits has told so.
  for (const session of sessions.ownedBy(mara.user_id).filter(isWaiting)) {
    // Dated by the session's last log entry and left unread, because the session still waits for
    // its user.
    record(noticeOf(session, waitingKind(session)), session.log.lastTime, true);
  }
}
