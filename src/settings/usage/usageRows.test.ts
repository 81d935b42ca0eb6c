import { expect, test } from "vitest";
import type { UsageBucket } from "@/core/contract/usage";
import { parseYmd } from "./usageDays";
import { chartBuckets, drawnRows, fillDays, mergeRows, nonEmpty, type UsageDay } from "./usageRows";

const used = (key: string, tokens: number, more: Partial<UsageBucket> = {}): UsageBucket => ({
  key,
  input_tokens: tokens,
  ...more,
});

const days = (count: number, fields: (index: number) => Partial<UsageDay> = () => ({})) =>
  Array.from({ length: count }, (_, index): UsageDay => {
    const date = `day ${index}`;
    return { date, tokens: 0, cost: 0, uncosted: 0, ...fields(index) };
  });

test("rows of several answers join where key, payer and provider agree", () => {
  const claude = { credential_class: "subscription", provider: "claude" };
  const rows = mergeRows([
    [used("a", 5, { cost_usd: 0.1 }), used("s", 7, claude)],
    [used("a", 5, { cost_usd: 0.2, title: "Tides", uncosted_requests: 1 }), used("s", 7)],
    [used("s", 1, claude)],
  ]);
  expect(rows).toEqual([
    { key: "a", title: "Tides", tokens: 10, cost: 300_000, uncosted: 1 },
    {
      key: "s",
      credential: "subscription",
      provider: "claude",
      tokens: 8,
      cost: null,
      uncosted: 0,
    },
    { key: "s", tokens: 7, cost: null, uncosted: 0 },
  ]);
});

test("ordered by cost, what has no price comes after what was free", () => {
  const list = [
    used("unpriced", 9),
    used("free", 1, { cost_usd: 0 }),
    used("paid", 1, { cost_usd: 1 }),
  ];
  expect(mergeRows([list], "cost").map(({ key }) => key)).toEqual(["paid", "free", "unpriced"]);
  expect(nonEmpty(mergeRows([[...list, used("nothing", 0)]]))).toHaveLength(3);
});

test("usage without a key counts, as that of something unknown", () => {
  expect(mergeRows([[{ input_tokens: 3 }, used("a", 1)]]).map(({ key }) => key)).toEqual(["", "a"]);
});

test.each([
  [3, [3, 1, 0]],
  [7, [7, 5, 1]],
])("of 2 sources, 4 models and any sessions, %i rows draw up to %j", (most, drawn) => {
  const rows = (count: number) =>
    mergeRows([Array.from({ length: count }, (_, at) => used(`${at}`, 1))]);
  expect(drawnRows([rows(2), rows(4), rows(9)], most)).toEqual(drawn);
});

test("every day is there once, and what lies outside is left out", () => {
  const lists = [
    [used("2026-03-28", 1), used("2026-03-29", 2, { cost_usd: 1 })],
    // Whoever paid, the day is the same.
    [used("2026-03-29", 3, { credential_class: "byok" })],
  ];
  expect(fillDays(lists, parseYmd("2026-03-29"), parseYmd("2026-03-31"))).toEqual([
    { date: "2026-03-29", tokens: 5, cost: 1_000_000, uncosted: 0 },
    { date: "2026-03-30", tokens: 0, cost: 0, uncosted: 0 },
  ]);
});

test.each([
  [7, 7, 1, 1],
  [90, 13, 7, 6],
  [365, 13, 30, 5],
] as const)("%i days make %i bars of %i, the last of %i", (range, count, size, rest) => {
  const bars = chartBuckets(
    days(range, () => ({ tokens: 1 })),
    range,
  );
  expect(bars).toHaveLength(count);
  expect([bars[0]?.tokens, bars.at(-1)?.tokens]).toEqual([size, rest]);
  expect(bars.at(-1)).toMatchObject({
    start: `day ${range - rest}`,
    end: `day ${range - 1}`,
  });
});

test.each<[string, Partial<UsageDay>[], number | null]>([
  ["nothing was used", [{ cost: 5 }], 0],
  ["no used day has a price", [{ tokens: 1, cost: null }, { cost: 5 }], null],
  [
    "some have one",
    [
      { tokens: 1, cost: null },
      { tokens: 1, cost: 7 },
    ],
    7,
  ],
])("where %s, a bar costs %s → %s", (_, fields, cost) => {
  const [bar] = chartBuckets(
    days(7, (index) => fields[index] ?? {}),
    90,
  );
  expect(bar?.cost).toBe(cost);
});
