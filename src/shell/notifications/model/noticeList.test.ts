import { expect, test } from "vitest";
import type { Notice } from "@/core/contract/notify";
import { applyRead, mergeNotices, noticeOf, noticeText } from "./noticeList";

const AT = "2026-03-02T09:00:00Z";

const notice = (notification_id: string, more: Partial<Notice> = {}): Notice => ({
  notification_id,
  title: notification_id,
  summary: "",
  created_at: AT,
  ...more,
});

const ids = (notices: readonly Notice[]) => notices.map((each) => each.notification_id);

test("a read event marks by id, by what it is about, or all, and never twice", () => {
  const read = notice("a", { ref: "session:s1", read_at: "2026-03-01T09:00:00Z" });
  const list = [read, notice("b", { ref: "session:s1" }), notice("c")];
  const unread = (event: object) =>
    ids(applyRead(list, { read_at: AT, ...event }).filter((each) => !each.read_at));
  expect(unread({ notification_ids: ["c"] })).toEqual(["b"]);
  expect(unread({ ref: "session:s1" })).toEqual(["c"]);
  expect(unread({ all: true })).toEqual([]);
  expect(applyRead(list, { read_at: AT, all: true })[0]).toBe(read);
  expect(applyRead(list, { read_at: AT, notification_ids: ["a", "x"] })).toBe(list);
});

test("notices merge newest first; the same moment goes by id, the same id is replaced", () => {
  const older = notice("z", { created_at: "2026-03-01T09:00:00Z" });
  const merged = mergeNotices([notice("a"), older], [notice("b"), { ...older, title: "new" }]);
  expect(ids(merged)).toEqual(["b", "a", "z"]);
  expect(merged[2]?.title).toBe("new");
});

test("an event’s nulls and strange values don’t reach the list", () => {
  expect(noticeOf({ title: "without an id" })).toBeUndefined();
  const live = noticeOf({ notification_id: "a", title: "标题", title_en: null, read_at: null });
  expect(live?.read_at).toBeUndefined();
  expect(live && noticeText(live, true)).toEqual({ title: "标题", body: "" });
});
