/*
 * Compares the figures on the usage page with sums worked out here from the service's own records.
 * `recorded` picks the uses between two dates and words their total as the page does; `chart` then
 * finds the chart by a name that contains this total, so finding it is itself the check. Days are
 * cut in one zone, `ZONE`, both in the browser and here. Tests read the records after the page or
 * turn they concern, since a total that changed in between would no longer match.
 */
import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { fmtTokens } from "@/common/format/quantities";
import { write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";
import { visit } from "./visit";

// Half an hour off the others, and behind UTC: an offset that is cut short or turned round shows. Of
// two such zones the one in which no day begins while the journeys run.
const ZONE = new Date().getUTCHours() < 6 ? "Pacific/Marquesas" : "America/St_Johns";
// Gives the browser the zone that `dateOf` uses, so both sides begin a day at the same moment. At
// 05:00 UTC it is 19:30 in the Marquesas; at 06:00 UTC it is 02:30 or 03:30 in St. John's, by
// season. Either way midnight is hours off.
test.use({ timezoneId: ZONE });

const DAY = 24 * 60 * 60_000;

/** The date in the reader's zone, as in "2026-03-05". */
const dateOf = (at: number) =>
  new Intl.DateTimeFormat("sv-SE", { timeZone: ZONE, dateStyle: "short" }).format(at);

/** The same so many days ago; dates alone have no clocks that change. */
const daysAgo = (days: number) =>
  new Date(Date.parse(dateOf(Date.now())) - days * DAY).toISOString().slice(0, 10);

/** What the service's own records say about the days from one to another, in the page's words. */
function recorded(service: LocalService, from: string, to = daysAgo(0)) {
  // Dates written as year, month and day sort as texts in the order of time, so plain comparison
  // picks the days, both ends included.
  const uses = service.usage
    .of("usr_mara")
    .all.filter(({ at }) => dateOf(at) >= from && dateOf(at) <= to);
  const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0);
  // Adds whole millionths of a dollar, since sums of fractions drift: 0.1 and 0.2 become 100000
  // and 200000, and together "$0.30".
  const micros = sum(uses.map(({ cost_usd = 0 }) => Math.round(cost_usd * 1e6)));
  // A single use with requests of unknown cost makes the whole sum an approximate one.
  const about = uses.some(({ uncosted_requests }) => uncosted_requests) ? "≈" : "";
  return {
    tokens: fmtTokens(sum(uses.flatMap((use) => [use.input_tokens ?? 0, use.output_tokens ?? 0]))),
    cost: `${about}$${(micros / 1e6).toFixed(2)}`,
  };
}

/**
 * The name holds the range and its total and stays the same while a bar is selected, so it still
 * finds the chart after a touch.
 */
const chart = (page: Page, name: string) => page.getByRole("slider", { name, exact: true });

async function choose(page: Page, menu: string, option: string) {
  // The name is matched in part, up to the colon, so the button is found whatever is chosen at the
  // moment.
  await page.getByRole("button", { name: `${menu}:` }).click();
  await page.getByRole("menuitem", { name: option, exact: true }).click();
}

/** Touches one of the chart's bars, counted from 0. */
async function touch(page: Page, name: string, bar: number, bars: number) {
  const { width = 0 } = (await chart(page, name).boundingBox()) ?? {};
  // Aims at the middle of the bar: number 11 of 13 lies at 11.5/13, about 88 percent of the width.
  await chart(page, name).click({ position: { x: ((bar + 0.5) / bars) * width, y: 30 } });
}

test("from home’s card through every range, in tokens and money, as the service has recorded it", async ({
  page,
  service,
}) => {
  test.slow();
  await visit(page, "/");
  await page.getByRole("button", { name: /tokens · Today/ }).click();
  await expect(page.getByRole("heading", { name: "Usage analytics" })).toBeVisible();

  const ranges = [
    ["Last 7 days", 7],
    ["Last 14 days", 14],
    ["Last 30 days", 30],
    ["Last 90 days", 90],
    ["All time", 365],
  ] as const;
  for (const [label, days] of ranges) {
    // The page opens with the last 7 days, so that range needs no choosing.
    if (days !== 7) await choose(page, "Time range", label);
    // Today counts as one of the days: 7 days begin 6 days ago.
    const { tokens, cost } = recorded(service, daysAgo(days - 1));
    await expect(chart(page, `${label} · ${tokens}`)).toBeVisible();
    await choose(page, "Usage metric", "Cost");
    await expect(chart(page, `${label} · ${cost}`)).toBeVisible();
    // Back to tokens, since the next round looks for the chart by its tokens first.
    await choose(page, "Usage metric", "Token");
  }

  await choose(page, "Time range", "Last 90 days");
  const quarter = `Last 90 days · ${recorded(service, daysAgo(89)).tokens}`;
  await touch(page, quarter, 11, 13);
  // The 90 days stand in 13 bars of a week each, counted from the oldest day. Bar 11 covers days
  // 77 to 83 from the start, which is 12 to 6 days ago; the last bar has only the six days since.
  const week = recorded(service, daysAgo(12), daysAgo(6));
  const card = chart(page, quarter).locator("..");
  await expect(card).toContainText(`${week.tokens}tokens`);
  await expect(card).toContainText(/[A-Z][a-z]+ \d+ – [A-Z][a-z]+ \d+/);
  // A second touch on the selected bar lets it go, and the card speaks of the whole range again.
  await touch(page, quarter, 11, 13);
  await expect(card).toContainText("Last 90 days");

  await choose(page, "Time range", "Last 7 days");
  const total = `Last 7 days · ${recorded(service, daysAgo(6)).tokens}`;
  // The last of seven bars, which is today.
  await touch(page, total, 6, 7);
  const today = recorded(service, daysAgo(0)).tokens;
  await expect(chart(page, total).locator("..")).toContainText(`${today}tokens`);

  const heard = (text: string | RegExp) =>
    expect(chart(page, total)).toHaveAttribute("aria-valuetext", text);
  await heard(new RegExp(`^[A-Z][a-z]+ \\d+ · ${today}$`));
  // One step to the left of today is yesterday, so its figure alone must be read out.
  await chart(page, total).press("ArrowLeft");
  await heard(new RegExp(` · ${recorded(service, daysAgo(1), daysAgo(1)).tokens}$`));
  // After End the chart no longer speaks of a single day.
  await chart(page, total).press("End");
  await heard("By day");
});

test("a turn that has just ended is among the figures that its title’s menu leads to", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_cat");
  await write(page, "Write that down");
  const session = service.sessions.get("usr_mara", "ses_cat");
  const turns = () =>
    service.usage.of("usr_mara").all.filter((use) => use.session_id === session.id);
  // The record may come later than the reply. Waiting for exactly one also shows that the turn
  // isn't counted twice.
  await expect.poll(() => turns().length).toBe(1);
  const [{ input_tokens = 0, output_tokens = 0 } = {}] = turns();

  await page
    .getByRole("heading", { level: 1, name: session.record.title })
    .getByRole("button")
    .click();
  await page.getByRole("menuitem", { name: "Usage" }).click();
  // The title may stand on the page more than once. The last one is taken, and two elements up is
  // the row that holds its figure as well.
  const row = page
    .getByText(session.record.title ?? "", { exact: true })
    .last()
    .locator("../..");
  await expect(row).toContainText(fmtTokens(input_tokens + output_tokens));
  await page.goBack();
  await expect(page.getByRole("textbox", { name: "Message", exact: true })).toBeVisible();
});

test("a range that can’t be loaded doesn’t show the figures of the one before", async ({
  page,
  service,
}) => {
  await visit(page, "/settings/usage");
  const week = `Last 7 days · ${recorded(service, daysAgo(6)).tokens}`;
  await expect(chart(page, week)).toBeVisible();
  // Often enough that no call of this load gets through.
  service.trouble.call({ operation: "usage.Query", code: "FORBIDDEN", times: 99 });
  await choose(page, "Time range", "Last 30 days");
  await expect(page.getByText("You don’t have permission to do this")).toBeVisible();
  // The new range shows with 0, not with the week's total under another label.
  await expect(chart(page, "Last 30 days · 0")).toBeVisible();
  // Only now: a load makes several calls, and one that failed late would have left its failure to the next.
  service.trouble.clear();
  await page.getByRole("button", { name: "Retry" }).click();
  const month = `Last 30 days · ${recorded(service, daysAgo(29)).tokens}`;
  await expect(chart(page, month)).toBeVisible();
});

test.describe("by touch", () => {
  test.use({ hasTouch: true });

  test("a finger goes through the days, and the page keeps still", async ({ page, service }) => {
    await visit(page, "/settings/usage");
    const week = `Last 7 days · ${recorded(service, daysAgo(6)).tokens}`;
    // Touch events below are placed within the window, not within the chart, so its corner is
    // added to them.
    const { x = 0, y = 0, width = 0 } = (await chart(page, week).boundingBox()) ?? {};
    // Playwright's own touchscreen can only tap. Sent as raw input, a drag leaves it to the
    // browser whether to scroll.
    const screen = await page.context().newCDPSession(page);
    const finger = (type: "touchStart" | "touchMove", day: number, up: number) =>
      screen.send("Input.dispatchTouchEvent", {
        type,
        touchPoints: [{ x: x + ((day + 0.5) * width) / 7, y: y + 50 - up }],
      });
    await finger("touchStart", 0, 0);
    // Rather up than aside at first, which a browser takes for a scroll where it may.
    for (let up = 10; up <= 60; up += 10) await finger("touchMove", 0, up);
    // Starting at 50 pixels beneath the chart's top and 60 up, the finger is now 10 pixels above
    // the chart, and must still choose the days it passes.
    for (let day = 1; day <= 6; day += 1) await finger("touchMove", day, 60);
    // The end of a touch carries no points, as no finger is left on the screen.
    await screen.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
    await expect(chart(page, week).locator("..")).toContainText(
      `${recorded(service, daysAgo(0)).tokens}tokens`,
    );
    // Had the browser taken the upward start for a scroll, the chart would now stand elsewhere.
    expect((await chart(page, week).boundingBox())?.y).toBe(y);
  });
});
