import type { Project } from "@/core/contract/project";
import { dayDifference } from "@/core/days";
import { ordered } from "@/core/ordered";
import type { SessionItem } from "@/data/feed/sessionItems";
import { projectIdOf } from "@/data/projects/projectFacts";
import { orderProjects } from "@/data/projects/projectList";
import { textKey } from "@/i18n/textKey";
import { byActivity, sessionActivity } from "@/timeline/labels/sessionOrder";
import { parseTime } from "@/timeline/text/parseTime";

export type DayKey = "today" | "yesterday" | "earlier";

export type SessionSection = {
  key: "sec:pinned" | `day:${DayKey}`;
  /** English, for `t`. */
  label: string;
  items: readonly SessionItem[];
};

type ProjectFolder = { project: Project; items: readonly SessionItem[] };

/** How many sessions a project's folder shows before the row that unfolds the rest. */
export const FOLDER_PREVIEW = 5;

const DAY_LABEL: Readonly<Record<DayKey, string>> = {
  today: textKey("Today"),
  yesterday: textKey("Yesterday"),
  earlier: textKey("Earlier"),
};

/** By the calendar of the device; a time that can't be read is long ago. */
export function dayKey(time: string, now: number): DayKey {
  const at = parseTime(time);
  const days = at === undefined ? Number.POSITIVE_INFINITY : dayDifference(at, now);
  if (days <= 0) return "today";
  return days === 1 ? "yesterday" : "earlier";
}

const isPinned = ({ session }: SessionItem) => session.pinned === true;

const dayOf = ({ session }: SessionItem, now: number) => dayKey(sessionActivity(session), now);

/** The latest activity first, whatever is pinned. */
export function itemsByActivity(items: readonly SessionItem[]): SessionItem[] {
  // Each of the two is in order.
  const parts = [...items.filter((item) => !isPinned(item)), ...items.filter(isPinned)];
  return ordered(parts, (a, b) => byActivity(a.session, b.session));
}

/** The pinned sessions, then the others by day; only sections that hold some. */
export function groupByTime(items: readonly SessionItem[], now: number): SessionSection[] {
  const days: Record<DayKey, SessionItem[]> = { today: [], yesterday: [], earlier: [] };
  for (const item of itemsByActivity(items.filter((item) => !isPinned(item)))) {
    days[dayOf(item, now)].push(item);
  }
  const sections: SessionSection[] = [
    { key: "sec:pinned", label: textKey("Pinned"), items: items.filter(isPinned) },
    ...(["today", "yesterday", "earlier"] as const).map(
      (day) => ({ key: `day:${day}`, label: DAY_LABEL[day], items: days[day] }) as const,
    ),
  ];
  return sections.filter((section) => section.items.length > 0);
}

/** The pinned sessions, a folder for each listed project, and what is in none of them. */
export function groupByProject(items: readonly SessionItem[], projects: readonly Project[]) {
  const folders = new Map(
    orderProjects(projects).map((project) => [
      project.project_id,
      { project, items: [] as SessionItem[] },
    ]),
  );
  const loose: SessionItem[] = [];
  for (const item of items) {
    if (!isPinned(item)) (folders.get(projectIdOf(item.session) ?? "")?.items ?? loose).push(item);
  }
  const grouped: readonly ProjectFolder[] = [...folders.values()];
  return { pinned: items.filter(isPinned), folders: grouped, loose };
}

/** What became of the sessions that were active today. */
export function todaySplit(items: readonly SessionItem[], now: number) {
  const split = { done: 0, running: 0, needs: 0 };
  for (const item of items) {
    if (dayOf(item, now) !== "today") continue;
    split[item.state === "needs" || item.state === "running" ? item.state : "done"] += 1;
  }
  return split;
}
