/*
 * Runs the account loader with a real store and, but for the last test, a real API client on the
 * local service. Time comes from the service's clock, which decides when choices grow old. Answers
 * can be held back and released later, so a test can change the user or force a load while a
 * request is under way. Counting the calls by operation shows what was joined, reused or asked
 * again.
 */
import { createLocalAuth, LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, it, vi } from "vitest";
import { type ApiClient, createApiClient } from "../api/apiClient";
import type { ModelConfig } from "../contract/account";
import { createAccountStore } from "../stores/accountStore";
import { createAccountLoader } from "./accountLoader";
import { autoSourceFallbackOn, fallbackOrderOf } from "./sourceFallback";

function start(userId = "usr_mara") {
  const local = startLocalService({ scenario: "busy", userId });
  const { runtime, clock } = local;
  let { auth } = local;
  // `getToken` looks up the variable at each call, so after `signIn` has replaced `auth` the same
  // client sends the new user's token.
  const api = createApiClient({
    runtime,
    auth: { ...auth, getToken: () => auth.getToken() },
    baseUrl: LOCAL_BASE_URL,
  });
  // Has to precede `createAccountLoader`, which is handed `api.call` itself and would otherwise
  // keep the function without the spy.
  const call = vi.spyOn(api, "call");
  const store = createAccountStore();
  store.getState().setAccount({ status: "signedIn", userId });
  const loader = createAccountLoader(store, api.call, clock.wall);
  const asked = (id: string) => call.mock.calls.filter(([called]) => called === id).length;
  const hold = (operation: string) => local.service.trouble.call({ operation, hold: true });
  const signIn = (next: string) => {
    auth = createLocalAuth(runtime.http.send, LOCAL_BASE_URL, clock.wall, next);
    store.getState().setAccount({ status: "signedIn", userId: next });
  };
  return { ...local, store, loader, asked, hold, signIn };
}

it("fills the store with what the service knows of the account", async () => {
  const { store, loader } = start();
  await Promise.all([
    loader.ensureModelConfig(),
    loader.ensureChoices("claude_code"),
    loader.ensureManifests(),
    loader.ensureCatalogModels("claude_code", "managed_quota_key"),
    loader.ensureBalance(),
  ]);
  const { modelConfig, choicesByHarness, manifests, catalogModels, balance } = store.getState();
  expect(modelConfig).toHaveProperty("subscriptions");
  expect(choicesByHarness.claude_code).toMatchObject({ groups: expect.arrayContaining([]) });
  expect(manifests).toContainEqual(expect.objectContaining({ harness: "claude_code" }));
  const { models } = catalogModels["claude_code:managed_quota_key"] as { models: unknown[] };
  expect(models.length).toBeGreaterThan(0);
  expect(balance).toEqual({ balance_cents: 1250, currency: "EUR" });
});

it("an answer held back across a change of user gives way to the next one’s", async () => {
  const { clock, service, store, loader, hold, signIn } = start("usr_mara");
  hold("account.GetBalance");
  const balance = loader.ensureBalance();
  // Gets the first user's request under way before the second one signs in.
  await clock.settle();
  const seen: unknown[] = [];
  store.subscribe((state) => seen.push(state.balance));
  signIn("usr_jonas");
  service.trouble.release();
  // He has none.
  expect(await balance).toBeNull();
  // The change of user raised the slot's version, so the released answer was not written and the
  // load began again for the new user. Had the first balance been stored even briefly, it would be
  // among the values seen.
  expect([...new Set(seen)]).toEqual([undefined, null]);
});

it("an answer that comes after signing out writes nothing", async () => {
  const { clock, service, store, loader, hold } = start();
  hold("account.GetBalance");
  const first = loader.ensureBalance();
  hold("account.GetModelConfig");
  const config = loader.ensureModelConfig();
  await clock.settle();
  store.getState().setAccount({ status: "signedOut" });
  service.trouble.release();
  // Signed out, an outdated load doesn't begin again. Balance and configuration reject, whereas
  // choices and manifests would resolve with null.
  await expect(first).rejects.toMatchObject({ message: "已退出登录", msg: { en: "Signed out" } });
  await expect(config).rejects.toThrow("已退出登录");
  expect(store.getState()).toMatchObject({ balance: undefined, modelConfig: undefined });
});

it("a changed setting replaces the configuration, and all choices are asked for again", async () => {
  const { loader, store, asked } = start();
  await loader.ensureChoices("pi");
  await loader.setAutoSourceFallback(true);
  expect(autoSourceFallbackOn(await loader.ensureModelConfig())).toBe(true);
  expect(fallbackOrderOf(store.getState().modelConfig as ModelConfig)).toContainEqual({
    credential_source: "managed_quota_key",
    group: expect.any(String),
  });
  // The write's answer was stored as the current configuration, so reading it took no request.
  expect(asked("account.GetModelConfig")).toBe(0);
  await loader.ensureChoices("pi");
  // The choices are still younger than their time to live, but applying a configuration raised the
  // version of their slot.
  expect(asked("catalog.ListModelChoices")).toBe(2);
});

it("asks once for what several want, and lets a forced load win", async () => {
  const { clock, service, loader, asked, hold } = start();
  const once = await Promise.all([loader.ensureChoices("pi"), loader.ensureChoices("pi")]);
  expect([asked("catalog.ListModelChoices"), once[0] === once[1]]).toEqual([1, true]);
  // Choices count as fresh below 5000 ms: at 4999 the stored ones are used, and one millisecond
  // later they are asked for again.
  await clock.advance(4999);
  await loader.ensureChoices("pi");
  expect(asked("catalog.ListModelChoices")).toBe(1);
  await clock.advance(1);
  hold("catalog.ListModelChoices");
  const outdated = loader.ensureChoices("pi");
  await clock.settle();
  const forced = await loader.ensureChoices("pi", true);
  service.trouble.release();
  // The forced load raised the version, so the held answer is dropped. Its load begins again,
  // finds the forced result stored and fresh, and returns that object without a fourth request.
  expect(await outdated).toBe(forced);
  expect(asked("catalog.ListModelChoices")).toBe(3);
});

it("an account without a balance is asked for it once", async () => {
  const { loader, asked } = start("usr_jonas");
  // A stored null means that the account has no balance, unlike undefined, which means not loaded.
  // Only invalidating leads to another request.
  expect([await loader.ensureBalance(), await loader.ensureBalance()]).toEqual([null, null]);
  expect(asked("account.GetBalance")).toBe(1);
  loader.invalidate();
  await loader.ensureBalance();
  expect(asked("account.GetBalance")).toBe(2);
});

it("keeps what it has when a refresh fails, and says so when a first load does", async () => {
  const { clock, service, loader } = start();
  const fail = () =>
    service.trouble.call({ operation: "catalog.ListModelChoices", status: 500, times: 9 });
  const before = await loader.ensureChoices("claude_code");
  await clock.advance(60_000);
  // At 60,000 ms the choices are younger than the 600,000 allowed, so the stored object itself
  // comes back.
  expect(await loader.refreshChoices("claude_code", 600_000)).toBe(before);
  fail();
  const refreshing = loader.refreshChoices("claude_code", 60_000);
  await clock.advance(60_000);
  // An age equal to the limit does cause a load. It fails, and the old groups are stored again
  // with a new time.
  expect(await refreshing).toEqual({ ...before, fetchedAt: expect.any(Number) });
  const other = loader.ensureChoices("codex");
  await clock.advance(60_000);
  expect(await other).toEqual({ groups: null, fetchedAt: expect.any(Number) });
  // Never loaded, so there is nothing to refresh, and no request is made even with an age of 0.
  expect(await loader.refreshChoices("pi", 0)).toBeUndefined();
});

it("offers available models only, and remembers that there were none", async () => {
  const store = createAccountStore();
  const call = vi.fn(async (id: string) => {
    if (id === "catalog.ListManifests") throw new Error("broken");
    const models = [{ name: "old", status: "retired" }];
    return { groups: [{ source: "user_api_key", models }], default_choice: { model: "old" } };
  });
  const loader = createAccountLoader(store, call as unknown as ApiClient["call"], () => 7);
  // The only model is retired, so no group is usable: `groups` becomes null and the default choice
  // is dropped with it.
  expect(await loader.ensureChoices("pi")).toEqual({ groups: null, fetchedAt: 7 });
  expect([await loader.ensureManifests(), await loader.ensureManifests()]).toEqual([null, null]);
  // One call for the choices and one for the manifests, whose failure was stored as null and not
  // tried again.
  expect(call).toHaveBeenCalledTimes(2);
});
