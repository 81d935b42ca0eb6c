import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { GithubRepos } from "./githubRepos";

const operation = "connector.ListGithubRepos";

function start() {
  const { runtime, auth, clock, service } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const list = new GithubRepos(api, runtime.scheduler);
  const names = () => list.store.getState().repos?.map(({ name }) => name);
  const load = async () => {
    await list.load();
    await clock.settle();
  };
  return { list, state: list.store.getState, names, load, clock, service };
}

test("pages follow each other to the end, once each however often more is asked for", async () => {
  const { list, state, names, load, clock } = start();
  await load();
  expect([state().grant?.connector_ref, names()?.length]).toEqual(["con_github", 30]);
  list.more();
  list.more();
  await clock.settle();
  expect([names()?.length, state().cursor]).toEqual([34, undefined]);
});

test("a search waits for the typing to end, an emptied one doesn't, and late answers are dropped", async () => {
  const { list, names, load, clock, service } = start();
  await load();
  service.trouble.call({ operation, hold: true });
  list.more();
  await clock.settle();
  list.setQ("b");
  await clock.advance(299);
  list.setQ(" bird ");
  await clock.advance(299);
  expect(names()).toHaveLength(30);
  await clock.advance(1);
  await clock.settle();
  service.trouble.release();
  await clock.settle();
  expect(names()).toEqual(["bird-count"]);

  list.setQ("");
  await clock.settle();
  expect(names()).toHaveLength(30);
});

test("failures of the grant and of the list are kept apart, and another try clears them", async () => {
  const { state, names, load, service } = start();
  service.trouble.call({ operation: "connector.ListGrants", status: 500 });
  service.trouble.call({ operation, status: 500 });
  const failed = () => [Boolean(state().grantError), Boolean(state().error)];
  await load();
  expect(failed()).toEqual([true, false]);
  await load();
  expect(failed()).toEqual([false, true]);
  await load();
  expect([failed(), names()?.length]).toEqual([[false, false], 30]);
});

test("a grant that isn't active is none", async () => {
  const { state, load, service } = start();
  service.connectors.of("usr_mara").grants = [
    { connector_ref: "old", provider: "github", status: "revoked" },
    { connector_ref: "mail", provider: "gmail", status: "active" },
  ];
  await load();
  expect(state().grant).toBeNull();
});
