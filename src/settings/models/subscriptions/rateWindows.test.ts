import { expect, test } from "vitest";
import type { RateWindow } from "@/core/contract/catalog";
import { translatorFor } from "@/i18n/translator";
import { resetWhen, usageRings } from "./rateWindows";

const NOW = Date.UTC(2026, 2, 2, 9);
const after = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString();

test.each<[Omit<RateWindow, "kind">, number | undefined, boolean]>([
  [{ used_percent: 104.6, status: "allowed" }, 0, true],
  [{ used_percent: 80, status: "allowed" }, 20, true],
  [{ used_percent: 79.4, status: "allowed_warning" }, 21, false],
  [{ status: "rejected" }, 0, true],
  [{ status: "allowed" }, undefined, false],
  [{ status: "allowed_warning" }, undefined, true],
  [{}, undefined, true],
])("a window with %o has %s percent left", (window, left, warn) => {
  const [ring] = usageRings([{ kind: "seven_day", ...window }], NOW);
  expect([ring?.left, ring?.warn]).toEqual([left, warn]);
});

test("a window that is over has no ring, and other spans of time have none at all", () => {
  const windows = [
    { kind: "seven_day_opus", used_percent: 1 },
    { kind: "seven_day", used_percent: 2, resets_at: "soon" },
    { kind: "five_hour", used_percent: 3, resets_at: after(0) },
    { kind: "five_hour", used_percent: 4 },
  ];
  expect(usageRings(windows, NOW).map(({ used }) => used)).toEqual([2]);
  expect(usageRings([...windows].reverse(), NOW).map(({ used }) => used)).toEqual([4, 2]);
});

test.each([
  [after(0.5), "in 1m", "1 分钟后"],
  [after(59.5), "in 1h 0m", "1 小时 0 分钟后"],
  [after(1439), "in 23h 59m", "23 小时 59 分钟后"],
  [after(-5), "in 0m", "0 分钟后"],
  ["soon", "", ""],
  [undefined, "", ""],
])("%s is told as %s", (at, en, zh) => {
  expect(resetWhen(at, NOW, translatorFor("en"))).toBe(en);
  expect(resetWhen(at, NOW, translatorFor("zh-CN"))).toBe(zh);
});

test("from a day on the weekday is told", () => {
  const at = new Date(2026, 2, 4, 7, 5).toISOString();
  expect(resetWhen(at, NOW, translatorFor("en"))).toBe("Wed 07:05");
  expect(resetWhen(at, NOW, translatorFor("zh-CN"))).toBe("周三 07:05");
});
