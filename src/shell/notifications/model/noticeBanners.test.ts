import { createClock } from "@testing/clock";
import { expect, test, vi } from "vitest";
import {
  bannerReadIds,
  bannerTarget,
  createNoticeBanners,
  type NoticeBannerItem,
  pushBannerItem,
} from "./noticeBanners";

const item = (id: string): NoticeBannerItem => ({ id, title: id, target: null });

function startBanners() {
  const clock = createClock();
  const news: string[][] = [];
  const banners = createNoticeBanners({
    hideMs: 6000,
    onNews: (items) => news.push(items.map(({ id }) => id)),
    timers: clock.scheduler,
  });
  const changed = vi.fn();
  banners.subscribe(changed);
  const shown = () => banners.get().map(({ id }) => id);
  return { clock, banners, changed, shown, news };
}

test("finished tasks wait for each other, and then take the place of what shows", async () => {
  const { clock, banners, changed, shown } = startBanners();
  banners.receive(item("done1"), "task_completed");
  await clock.advance(500);
  banners.receive(item("done2"), "task_completed");
  banners.receive(item("asks"), "needs_attention");
  expect(shown()).toEqual(["asks"]);
  await clock.advance(500);
  banners.receive(item("done3"), "task_completed");
  await clock.advance(799);
  expect(shown()).toEqual(["asks"]);
  await clock.advance(1);
  expect(shown()).toEqual(["done1", "done2", "done3"]);
  await clock.advance(5999);
  expect(shown()).toEqual(["done1", "done2", "done3"]);
  await clock.advance(1);
  expect([shown(), changed.mock.calls.length, clock.pending()]).toEqual([[], 3, 0]);
});

test("what was read elsewhere goes, and the rest gets its full time again", async () => {
  const { clock, banners, changed, shown, news } = startBanners();
  banners.receive(item("a"), "task_completed");
  banners.receive(item("b"), "task_completed");
  await clock.advance(800 + 5000);
  banners.complete({ ...item("a"), body: "Not read, as there are two" });
  banners.drop({ notification_ids: ["x"] });
  expect(changed).toHaveBeenCalledTimes(2);
  banners.drop({ notification_ids: ["a"] });
  await clock.advance(5000);
  expect([shown(), news]).toEqual([["b"], [["a", "b"]]]);
  banners.complete({ ...item("b"), body: "Now known" });
  expect(news).toEqual([["a", "b"], ["b"]]);

  banners.receive(item("read before it showed"), "task_completed");
  banners.drop({ notification_ids: ["read before it showed"] });
  banners.receive(item("asks"), "needs_attention");
  await clock.advance(1000);
  expect(shown()).toEqual(["asks"]);
  banners.receive(item("c"), "task_completed");
  banners.drop({ all: true });
  expect([shown(), clock.pending()]).toEqual([[], 0]);
});

test("dismissing spares the tasks that still wait; clearing takes them too", async () => {
  const { clock, banners, shown } = startBanners();
  banners.receive(item("done"), "task_completed");
  banners.receive(item("asks"), "needs_attention");
  banners.dismiss();
  expect(shown()).toEqual([]);
  await clock.advance(800);
  expect(shown()).toEqual(["done"]);
  banners.receive(item("done2"), "task_completed");
  banners.clear();
  expect([shown(), clock.pending()]).toEqual([[], 0]);
});

test("several notices lead to the inbox, and only those with a notification are read", () => {
  const push = { id: "p1", payload: { count: 3 } };
  const unnamed = pushBannerItem(push, "Notifications", "View notifications");
  expect(unnamed).toEqual({
    id: "p1",
    title: "Notifications",
    body: "3 · View notifications",
    target: null,
    pushOnly: true,
  });
  const named = pushBannerItem({ id: "p2", payload: { notification_id: "n2" } }, "", "");
  expect(bannerReadIds([unnamed, named])).toEqual(["n2"]);
  const chat = { name: "Chat", params: { sessionId: "s" } } as const;
  expect(bannerTarget([])).toBeNull();
  expect(bannerTarget([{ ...named, target: chat }])).toBe(chat);
  expect(bannerTarget([named])).toEqual({ name: "Notifications" });
  expect(bannerTarget([{ ...named, target: chat }, unnamed])).toEqual({ name: "Notifications" });
});
