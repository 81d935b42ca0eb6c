/*
 * Runs the home screen's loads of usage and commits through an API client against a local service.
 * The service's clock is passed in as the current time, so that days and weeks are counted by it
 * and not by the machine's.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { isUnreached, type WaitingLoad } from "@/services/waitingLoads";
import { CommitActivity } from "./commitActivity";
import { loadUsageToday } from "./useUsageToday";

function startHome() {
  const { runtime, auth, clock, service } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  return { api, clock, service };
}

test("the day’s usage leaves out yesterday’s", async () => {
  const { api, clock } = startHome();
  const usage = await loadUsageToday(api, clock.wall());
  expect(usage).toMatchObject({ tokens: 18_400_000, models: 4 });
  expect(usage.mix.map(({ share }) => share)).toEqual([0.6, 0.3, 0.1]);
  expect(usage.marks).toEqual(["pv-openai", "pv-anthropic", "pv-gemini"]);
  const tomorrow = await loadUsageToday(api, clock.wall() + 24 * 60 * 60_000);
  expect(tomorrow).toMatchObject({ tokens: 0, models: 0, mix: [] });
});

test("a project’s commits are asked for once, also when that fails, and again after an outage", async () => {
  const { api, clock, service } = startHome();
  const cutOff: WaitingLoad[] = [];
  // Collects only loads that couldn't reach the service. The refused call below isn't one, so a
  // single entry is expected at the end.
  const waitingLoads = {
    ended: (load: WaitingLoad, error: unknown) => isUnreached(error) && cutOff.push(load),
  };
  const activity = new CommitActivity(api, waitingLoads as never, clock.wall);
  service.trouble.call({ operation: "project.ListCommits", code: "FORBIDDEN" });
  activity.show(["prj_tides"]);
  await clock.settle();
  // The refused project is listed again but keeps its `[]`, since `show` skips a project whose
  // load it already holds.
  activity.show(["prj_seeds", "prj_tides"]);
  await clock.settle();
  expect(activity.store.getState()).toEqual({
    prj_tides: [],
    prj_seeds: [1, 2, 1, 3, 3, 2, 4, 5, 3, 4, 6, 7],
  });

  service.trouble.call({ operation: "project.ListCommits", cut: true, times: 3 });
  activity.show(["prj_cookbook"]);
  await clock.advance(5000);
  expect([activity.store.getState().prj_cookbook, cutOff.length]).toEqual([[], 1]);
  // Runs the held load again, which fills the entry without another `show`.
  cutOff[0]?.again();
  await clock.settle();
  expect(activity.store.getState().prj_cookbook).toHaveLength(12);
});
