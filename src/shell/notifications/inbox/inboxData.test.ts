import { expect, test } from "vitest";
import type { Notice } from "@/core/contract/notify";
import { CrossingChanges } from "./crossingChanges";
import { type InboxData, withNotice, withPage, withRead } from "./inboxData";

const AT = "2026-03-02T09:00:00Z";

const notice = (notification_id: string, read_at?: string): Notice => ({
  notification_id,
  title: "",
  summary: "",
  created_at: AT,
  read_at,
});

const DATA: InboxData = {
  items: [notice("c"), notice("b", AT), notice("a")],
  unread: 5,
  cursor: "a",
};

test("reading takes the service’s count, else as many as were newly marked", () => {
  const count = (event: object) => withRead(DATA, { read_at: AT, ...event }).unread;
  expect(count({ notification_ids: ["c", "b", "x"] })).toBe(4);
  expect(count({ notification_ids: ["c"], unread_count: 2 })).toBe(2);
  expect(count({ all: true })).toBe(0);
});

test("a live notice counts once", () => {
  const more = withNotice(DATA, notice("d"));
  expect([more.unread, more.items.length, more.cursor]).toEqual([6, 4, "a"]);
  expect(withNotice(more, notice("d")).unread).toBe(6);
  expect(withNotice(DATA, notice("d", AT)).unread).toBe(5);
});

test("a page belongs behind the notice after which it was asked for", () => {
  const page = { items: [notice("0")], unread: 9 };
  expect(withPage(DATA, "a", page)).toMatchObject({ unread: 9, items: { length: 4 } });
  expect(withPage(DATA, "a", page).cursor).toBeUndefined();
  expect(withPage(DATA, "earlier", page)).toBe(DATA);
});

test("what was read while a page was on its way stays read, unless that was taken back", async () => {
  const crossing = new CrossingChanges<InboxData>();
  let answer = (_page: InboxData) => {};
  const page = crossing.over(() => new Promise<InboxData>((resolve) => (answer = resolve)));
  const readAll = (data: InboxData) => withRead(data, { all: true, read_at: AT });
  const readOne = (data: InboxData) => withRead(data, { notification_ids: ["c"], read_at: AT });
  crossing.add(readAll);
  crossing.add(readOne);
  crossing.takeBack(readAll);
  answer(DATA);
  expect((await page).unread).toBe(4);
  expect(await crossing.over(async () => DATA)).toBe(DATA);
});
