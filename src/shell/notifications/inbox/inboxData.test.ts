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

test("what is read while a page is on its way stays read, unless the service refuses", async () => {
  const crossing = new CrossingChanges<InboxData>();
  const read = (event: object) => (data: InboxData) => withRead(data, { ...event, read_at: AT });
  let answer = (_page: InboxData) => {};
  const page = new Promise<InboxData>((resolve) => (answer = resolve));
  let hear = () => {};
  const heard = new Promise<void>((resolve) => (hear = resolve));

  const askedBefore = crossing.over(() => page);
  const refused = crossing.telling(read({ all: true }), () => Promise.reject(new Error("no")));
  await expect(refused).rejects.toThrow("no");
  const told = crossing.telling(read({ notification_ids: ["c"] }), () => heard);
  const askedMeanwhile = crossing.over(() => page);
  answer(DATA);
  expect([(await askedBefore).unread, (await askedMeanwhile).unread]).toEqual([4, 4]);
  hear();
  await told;
  expect(await crossing.over(async () => DATA)).toBe(DATA);
});
