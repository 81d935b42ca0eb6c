/*
 * Checks how switches that are still being saved and records that the service confirms are merged
 * when replies come late, in another order or as failures. Each call stays pending in `asked`, in
 * the order of asking, until a test answers or fails it, and time moves by `wait` alone. `loaded`
 * takes its own request out again, so index 0 is the first call that the test itself causes.
 */
import { expect, test } from "vitest";
import type { ApiClient } from "@/core/api/apiClient";
import { ApiError } from "@/core/api/errors";
import type { NotificationPreferences } from "@/core/contract/notify";
import { NoticePreferences } from "./noticePreferences";

const ALL_ON = {
  push_enabled: true,
  needs_attention: true,
  task_completed: true,
  task_failed: true,
};

const REFUSED = new ApiError("FORBIDDEN", "refused", 403, { code: "FORBIDDEN" });

/** Once what was set going has got as far as it can. */
const settled = () => new Promise(setImmediate);

/** A service whose replies the test sends by hand, in any order. */
function start() {
  const asked: { params: object; answer(reply: object): Promise<void>; fail(): Promise<void> }[] =
    [];
  const call = (_id: string, params: object) =>
    new Promise((resolve, reject) => {
      // Waits a macrotask after settling, so that the promise callbacks behind the reply have run
      // before the test looks.
      const then = async (settle: () => void) => {
        settle();
        await settled();
      };
      asked.push({
        params,
        answer: (reply) => then(() => resolve(reply)),
        fail: () => then(() => reject(REFUSED)),
      });
    });
  let time = 0;
  const preferences = new NoticePreferences({ call } as Pick<ApiClient, "call">, () => time);
  const off = () =>
    Object.entries(preferences.store.getState().record ?? {})
      .filter(([, value]) => !value)
      .map(([key]) => key);
  return {
    preferences,
    asked,
    /** What is shown as switched off. */
    off,
    async loaded(record: NotificationPreferences = ALL_ON) {
      const load = preferences.load();
      // `load` calls the api before its first await, so its request is already there to be popped.
      await asked.pop()?.answer(record);
      await load;
    },
    wait(ms: number) {
      time += ms;
    },
  };
}

test("of two quick switches neither jumps back, whichever is answered first", async () => {
  for (const order of [
    [0, 1],
    [1, 0],
  ]) {
    const { preferences, asked, off, loaded } = start();
    await loaded();
    void preferences.change("task_failed", false);
    void preferences.change("task_completed", false);
    await settled();
    expect(asked.map(({ params }) => params)).toEqual([
      { task_failed: false },
      { task_completed: false },
    ]);
    const replies = [
      { ...ALL_ON, task_failed: false },
      { ...ALL_ON, task_completed: false },
    ];
    // Each reply still has the other switch on. The first one finds two saves under way and the
    // second a turn that has moved, so each patches its own key instead of replacing the record.
    for (const index of order) {
      await asked[index]?.answer(replies[index] ?? {});
      expect(off()).toEqual(["task_completed", "task_failed"]);
    }
  }
});

test("of quick changes of one switch the last one is saved, after the one under way", async () => {
  const { preferences, asked, off, loaded } = start();
  await loaded();
  const first = preferences.change("task_failed", false);
  await settled();
  for (const value of [true, false, true]) void preferences.change("task_failed", value);
  await settled();
  // One queue per switch holds back the later three, while the last of them already shows.
  expect(asked).toHaveLength(1);
  expect(off()).toEqual([]);
  // Also if that fails.
  await Promise.all([expect(first).rejects.toThrow("refused"), asked[0]?.fail()]);
  // The first `true` and the `false` found a newer change of their switch when their turn came,
  // and returned without a request.
  expect(asked.slice(1).map(({ params }) => params)).toEqual([{ task_failed: true }]);
  await asked[1]?.answer(ALL_ON);
  expect(off()).toEqual([]);
});

test("a switch that can't be saved takes back itself alone", async () => {
  const { preferences, asked, off, loaded } = start();
  await loaded();
  const failing = preferences.change("task_failed", false);
  void preferences.change("push_enabled", false);
  await settled();
  // The expectation stands first so that the rejection has a handler before `fail` causes it.
  await Promise.all([expect(failing).rejects.toThrow("refused"), asked[0]?.fail()]);
  expect(off()).toEqual(["push_enabled"]);
  // Alone it takes the whole answer, with what another client has changed.
  await asked[1]?.answer({ ...ALL_ON, push_enabled: false });
  // The save before this one overlapped the failing one, so it patched its key alone. This one
  // starts with nothing else pending and its turn stays, so its reply replaces the record.
  void preferences.change("push_enabled", true);
  await settled();
  await asked[2]?.answer({ ...ALL_ON, needs_attention: false });
  expect(off()).toEqual(["needs_attention"]);
});

test("a record that was read before a switch was saved doesn't bring the old one back", async () => {
  const { preferences, asked, off, loaded } = start();
  await loaded();
  const reading = preferences.load();
  void preferences.change("task_failed", false);
  await settled();
  await asked[1]?.answer({ ...ALL_ON, task_failed: false });
  // Nothing was being saved when this read began, but the turn has risen twice since, at the start
  // and the end of the save. So `load` drops the reply and returns the confirmed record.
  await asked[0]?.answer(ALL_ON);
  expect(await reading).toMatchObject({ task_failed: false });
  expect(off()).toEqual(["task_failed"]);
});

test("banners go by a record that is half a minute old at most, and by a switch at once", async () => {
  const { preferences, asked, loaded, wait } = start();
  await loaded();
  wait(29_999);
  void preferences.change("push_enabled", false);
  await settled();
  await asked[0]?.answer({ ...ALL_ON, push_enabled: false });
  expect(await preferences.recent()).toMatchObject({ push_enabled: false });
  expect(asked).toHaveLength(1);
  // Loaded at 0, the record is fresh while the time is below 30,000. At 29,999 it still served,
  // and the save in between didn't prolong it; this last millisecond makes `recent` ask again.
  wait(1);
  const offline = preferences.recent();
  expect(asked).toHaveLength(2);
  await asked[1]?.fail();
  expect(await offline).toMatchObject({ push_enabled: false });
});
