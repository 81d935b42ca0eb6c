import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { NoticeBannerItem } from "../model/noticeBanners";
import { NoticeBanner } from "./NoticeBanner";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const item = (id: string, body?: string): NoticeBannerItem => ({
  id,
  title: id,
  body,
  target: null,
});

test("a press that was meant for what a banner has just covered opens nothing", async () => {
  const [onOpen, onDismiss] = [vi.fn(), vi.fn()];
  const banner = (...items: NoticeBannerItem[]) => (
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <NoticeBanner items={items} layer="root" onOpen={onOpen} onDismiss={onDismiss} />
    </SafeAreaInsetsContext>
  );
  const wait = (ms: number) => act(async () => vi.advanceTimersByTime(ms));
  const { draw } = await render(banner(item("Tides")));
  await wait(500);
  await press(byRole("button", "Tides"));
  await press(byRole("button", "Dismiss notification"));
  expect([onOpen.mock.calls.length, onDismiss.mock.calls.length]).toEqual([0, 1]);
  await draw(banner(item("Tides", "Only more words")));
  await wait(100);
  await press(byRole("button", "Tides"));
  expect(onOpen).toHaveBeenCalledTimes(1);

  await draw(banner(item("Seeds")));
  await press(byRole("button", "Seeds"));
  expect(onOpen).toHaveBeenCalledTimes(1);
  await wait(600);
  await press(byRole("button", "Seeds"));
  expect(onOpen).toHaveBeenCalledTimes(2);
});
