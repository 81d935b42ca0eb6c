/*
 * Checks how the wanted setting and the computer's report make one state, how disk usage is
 * rounded, and how AdminApply follows a change until it is settled. Tables cover the plain
 * functions. For the rest openPage plays the page: it holds the setting and the report, passes the
 * derived state to apply.follow on every draw, and runs on a clock that the tests advance by hand.
 */
import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import type { Environment } from "@/core/contract/lifecycle";
import { storageUsage, vmAdmState, vmAdmSub, vmAdmSwitchValue } from "./adminAccess";
import { AdminApply, adminStateOf } from "./adminApply";

/**
 * The time of the report is a plain word, as the tests need it just to tell an old report from a
 * new one.
 */
const computer = (vm_admin_state?: string, vm_admin_reported_at = "before"): Environment => ({
  environment_id: "env",
  vm_admin_state,
  vm_admin_reported_at,
});

// While a change is awaited, an old failure or silence reads as applying, but unsupported stands
// regardless. The unknown "on_holiday" is neither a failure nor silence, so it comes out as
// unreported even then.
test.each<[enabled: boolean, report: string | undefined, awaiting: boolean, state: string]>([
  [true, "unsupported", true, "unsupported"],
  [true, "off", false, "applying"],
  [false, "on", true, "applying"],
  [true, "on", true, "on"],
  [false, "off", false, "off"],
  [true, "failed", false, "failed"],
  [true, "failed", true, "applying"],
  [true, undefined, false, "unreported"],
  [true, undefined, true, "applying"],
  [true, "on_holiday", true, "unreported"],
])("wanted: %s, reported: %s, awaiting it: %s, so it is %s", (enabled, report, awaiting, state) => {
  expect(vmAdmState(enabled, computer(report), awaiting)).toBe(state);
});

test("without a computer there is nothing to apply", () => {
  expect(vmAdmState(true, null, true)).toBe("none");
  expect(vmAdmSub("none")).toBe("Off");
  // A save under way overrides the setting, even with false; null means that none is, so the
  // setting itself is shown.
  expect([vmAdmSwitchValue(true, false), vmAdmSwitchValue(false, null)]).toEqual([false, false]);
});

const GIB = 2 ** 30;

// 85 of 100 lies exactly on the bound of 0.85 and already warns. 0.26 rounds to 0.3 at one decimal
// and 1.5 to a whole 2, while 9 used of 1 would be a ratio of 9 and is held at 1.
test.each([
  [undefined, null],
  [{ used_bytes: 5, total_bytes: 0 }, null],
  [
    { used_bytes: 85 * GIB, total_bytes: 100 * GIB },
    { used: 85, total: 100, ratio: 0.85, warn: true },
  ],
  [
    { used_bytes: 0.26 * GIB, total_bytes: 1.5 * GIB },
    { used: 0.3, total: 2, warn: false },
  ],
  [{ used_bytes: 9 * GIB, total_bytes: GIB }, { ratio: 1 }],
])("the storage %o is %o", (storage, usage) => {
  // toMatchObject compares just the fields a case lists, so a case can leave out a ratio such as
  // 0.26 / 1.5.
  if (usage) expect(storageUsage(storage)).toMatchObject(usage);
  else expect(storageUsage(storage)).toBeNull();
});

/** A page with a computer whose reports the test gives. */
function openPage(env: Environment, enabled = true) {
  const clock = createClock();
  const told: string[] = [];
  // enabled is the saved setting and env what the computer reports, so a test can let them
  // disagree. Setting online to false makes a save fail.
  const page = { env, enabled, reloads: 0, online: true };
  // Does what a render would: derives the state, then hands it on. It uses apply, which is
  // declared below, so it mustn't be called before that line has run.
  const draw = (loading = false) => {
    const state = adminStateOf(page.enabled, page.env, apply.store.getState().awaited);
    apply.follow(state, loading);
    return state;
  };
  const apply: AdminApply = new AdminApply({
    scheduler: clock.scheduler,
    async save(wanted) {
      if (!page.online) throw new Error("offline");
      page.enabled = wanted;
    },
    // Draws twice, first as loading and then as loaded, so that follow sees a load begin and end.
    reload() {
      page.reloads += 1;
      draw(true);
      draw();
    },
    tell: (text) => told.push(text),
  });
  draw();
  // Hands over the time of the report seen before the change, and answers with the state drawn
  // after the save.
  const save = (wanted: boolean) =>
    apply.save(wanted, page.env.vm_admin_reported_at).then(() => draw());
  return { clock, told, page, apply, save, draw };
}

test("a change is followed until the computer has applied it, and then no more", async () => {
  const { clock, told, page, save, draw } = openPage(computer("on"));
  expect(clock.pending()).toBe(0);
  expect(await save(false)).toBe("applying");
  // Ten seconds hold two polls of 5000 ms. The computer still reports on, so nothing has been
  // told.
  await clock.advance(10_000);
  expect([page.reloads, told]).toEqual([2, []]);
  page.env = computer("off", "after");
  await clock.advance(5000);
  expect([draw(), told]).toEqual(["off", ["Admin access is off"]]);
  // A further minute brings no fourth reload, and no timer is left.
  await clock.advance(60_000);
  expect([page.reloads, clock.pending()]).toEqual([3, 0]);
});

// The same word, failed, means two things here: with the old time it is a leftover and reads as
// applying, with a new time it is the answer to this change and ends it.
test("only a failure that was reported after the change ends it", async () => {
  const { clock, told, page, save, draw } = openPage(computer("failed"));
  expect(draw()).toBe("failed");
  expect(await save(true)).toBe("applying");
  await clock.advance(5000);
  expect(draw()).toBe("applying");
  page.env = computer("failed", "after");
  await clock.advance(5000);
  expect(told).toEqual(["The cloud computer couldn’t apply the admin access setting"]);
  expect([draw(), clock.pending()]).toEqual(["failed", 0]);
});

test("one save at a time; one that fails changes nothing, and a page that was left asks no more", async () => {
  const { clock, told, page, apply, save } = openPage(computer("on"));
  page.online = false;
  // The setting was never stored, so it still agrees with the report and the state remains on.
  expect(await save(false)).toBe("on");
  expect(told).toEqual(["Couldn’t save. Try again."]);
  page.online = true;
  // The second save begins while the first is running and is dropped, which is why the setting
  // ends as false.
  await Promise.all([save(false), save(true)]);
  expect(page.enabled).toBe(false);
  expect(clock.pending()).toBe(1);
  // Leaving the page has to cancel the one poll that still waits.
  apply.stop();
  expect(clock.pending()).toBe(0);
});
