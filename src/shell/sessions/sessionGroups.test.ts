/*
 * Pins down how sessions are sorted into days, projects and counts, and how their times read. Each
 * test passes its own `now`, so the clock of the machine plays no part. Its time zone does: days
 * follow the device's calendar, and the expected results fit a zone with the offsets written in
 * the times.
 */
import { expect, test } from "vitest";
import type { Session } from "@/core/contract/session";
import type { SessionItem } from "@/data/feed/sessionItems";
import { shortTime } from "@/data/feed/sessionTexts";
import { translatorFor } from "@/i18n/translator";
import { dayKey, groupByProject, groupByTime, todaySplit } from "./sessionGroups";

const item = (session_id: string, at: string, fields: Partial<Session> = {}): SessionItem => ({
  session: { session_id, state: "idle", last_activity_at: at, ...fields },
  state: undefined,
});
const ids = (items: readonly SessionItem[]) => items.map(({ session }) => session.session_id);

// Dividing by 24 hours would fail here: midnight on 29 March is just 23.5 hours before 00:30 on
// the 30th and still yesterday, while midnight on 25 October is 24 hours 59 minutes before 23:59
// and still today. A time ahead of `now` counts as today.
test("days are those of the calendar, also when one has 23 or 25 hours", () => {
  // Clocks went forward on 29 March 2026 and back on 25 October.
  const cases = [
    ["2026-03-30T00:30+02:00", "2026-03-28T23:59+01:00", "earlier"],
    ["2026-03-30T00:30+02:00", "2026-03-29T00:00+01:00", "yesterday"],
    ["2026-10-26T00:30+01:00", "2026-10-25T00:00+02:00", "yesterday"],
    ["2026-10-25T23:59+01:00", "2026-10-25T00:00+02:00", "today"],
    ["2026-03-30T00:30+02:00", "2026-04-02T00:00+02:00", "today"],
    ["2026-03-30T00:30+02:00", "", "earlier"],
  ] as const;
  for (const [now, at, day] of cases) expect(dayKey(at, Date.parse(now))).toBe(day);
});

test("a pinned session stands in its own section only, and empty sections are left out", () => {
  const now = Date.parse("2026-03-10T12:00:00+01:00");
  const items = [
    item("pinned", "2026-03-10T11:00:00+01:00", { pinned: true }),
    item("old", "2026-03-01T11:00:00+01:00"),
    item("early", "2026-03-10T08:00:00+01:00"),
    item("late", "2026-03-10T09:00:00+01:00"),
  ];
  expect(groupByTime(items, now).map(({ key, items }) => [key, ids(items)])).toEqual([
    ["sec:pinned", ["pinned"]],
    ["day:today", ["late", "early"]],
    ["day:earlier", ["old"]],
  ]);
  const failed = { ...item("failed", "2026-03-10T11:00:00+01:00"), state: "failed" } as const;
  // The split ignores pins and skips `old`; a failed session counts as done, which makes four.
  expect(todaySplit([...items, failed], now)).toEqual({ done: 4, running: 0, needs: 0 });
});

test("a session without a listed project is loose, a listed project without sessions is a folder", () => {
  const at = "2026-03-10T11:00:00+01:00";
  const items = [
    item("a", at, { project_id: "p1" }),
    item("b", at, { project_id: "gone" }),
    item("c", at),
    item("d", at, { project_id: "p1", pinned: true }),
  ];
  const projects = [
    { project_id: "gone", name: "Gone", state: "deleted" },
    { project_id: "p1", name: "One" },
    { project_id: "p2", name: "Two", pinned: true },
  ];
  // `b` names a deleted project, which gets no folder, so it ends up loose. `d` leaves its folder
  // because it is pinned, and the pinned project comes first.
  const { pinned, folders, loose } = groupByProject(items, projects);
  expect([ids(pinned), ids(loose)]).toEqual([["d"], ["b", "c"]]);
  expect(folders.map(({ project, items }) => [project.name, ids(items)])).toEqual([
    ["Two", []],
    ["One", ["a"]],
  ]);
});

// The rows sit on the borders: 59 seconds is still “now” and 60 is a minute, six days back gives
// the weekday and seven the date. A time slightly ahead also reads “now”.
test.each([
  ["2026-03-10T20:00:30+01:00", "now", "刚刚"],
  ["2026-03-10T19:59:01+01:00", "now", "刚刚"],
  ["2026-03-10T19:59:00+01:00", "1m", "1 分钟"],
  ["2026-03-10T19:00:00+01:00", "1h", "1 小时"],
  ["2026-03-10T07:05:00+01:00", "07:05", "07:05"],
  ["2026-03-09T00:00:00+01:00", "Yesterday", "昨天"],
  ["2026-03-04T23:00:00+01:00", "Wed", "周三"],
  ["2026-03-03T23:00:00+01:00", "Mar 3", "3月3日"],
  ["", "", ""],
])("at eight in the evening %s reads “%s”", (at, en, zh) => {
  const now = Date.parse("2026-03-10T20:00:00+01:00");
  expect([
    shortTime(at, now, translatorFor("en")),
    shortTime(at, now, translatorFor("zh-CN")),
  ]).toEqual([en, zh]);
});
