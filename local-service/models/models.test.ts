/*
 * Runs the model, key and subscription calls through the API client against a local service seeded
 * with the "busy" scenario. Each test starts a service of its own, then mixes API calls with
 * direct changes to the same user's state, such as a plan that ends or a computer that stops. What
 * the client reads afterwards shows whether the two agree.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";

function setUp(userId = "usr_mara") {
  const { service, runtime, auth } = startLocalService({ scenario: "busy", userId });
  const api = createApiClient({ baseUrl: LOCAL_BASE_URL, runtime, auth });
  return { service, api, models: service.models.of(userId) };
}

const KEY = {
  api_key: "sk-secret-9999",
  base_url: "https://models.example/v1",
  models: ["a", "b"],
};

test("a new key's models can be run until it is removed, and nothing tells the key", async () => {
  const { api, models } = setUp();
  const added = await api.call("account.AddByok", { ...KEY, assistant_model: "a" });
  const groupsOf = async (harness: string) =>
    (await api.call("catalog.ListModelChoices", { harness })).groups?.filter(
      ({ source_ref }) => source_ref === added.byok_id,
    );
  expect(await groupsOf("codex")).toMatchObject([{ models: [{ name: "a" }, { name: "b" }] }]);
  // The key's address isn't Anthropic's, so runsKey gives it to "codex" and keeps it from
  // "claude_code".
  expect(await groupsOf("claude_code")).toEqual([]);
  expect(JSON.stringify([added, await api.call("account.GetModelConfig", {})])).not.toContain(
    "secret",
  );

  const byok_id = String(added.byok_id);
  // Names no source, so the search runs through all of codex's groups until one lists "b", which
  // is the new key's. The choice is stored by hand, as no session is begun here.
  models.lastChoice = { ...models.requested("codex", { model: "b" }).fields };
  expect(models.lastChoice?.source_ref).toBe(byok_id);
  const changed = await api.call("account.UpdateByok", { byok_id, models: ["b"] });
  expect(changed).toMatchObject({ masked_key: "…9999", models: ["b"] });
  // The assistant ran on "a", which the new list no longer holds, so that setting must go with it.
  expect(changed.assistant_model).toBeUndefined();
  await api.call("account.RemoveByok", { byok_id });
  expect(await groupsOf("codex")).toEqual([]);
  // Clients must find out by themselves that it has gone.
  const { last_choice } = await api.call("account.GetModelConfig", {});
  expect(last_choice?.source_ref).toBe(byok_id);
});

// Each row spoils one field of an otherwise valid KEY, so a refusal can only come from that field.
test.each([
  ["an address that isn't HTTPS", { base_url: "http://models.example" }],
  ["no models", { models: [] }],
  ["a wrong key", { api_key: "sk-wrong-9999" }],
])("a key with %s is refused, new or stored", async (_, fields) => {
  const { api } = setUp();
  const refused = { code: "INVALID_ARGUMENT" };
  await expect(api.call("account.AddByok", { ...KEY, ...fields })).rejects.toMatchObject(refused);
  const stored = api.call("account.UpdateByok", { byok_id: "key_studio", ...fields });
  await expect(stored).rejects.toMatchObject(refused);
});

test("a stored private address may stay, and the eleventh key is too many", async () => {
  const { api } = setUp();
  // Plain HTTP, which the test above sees refused, passes here because the key already has this
  // address.
  const same = { byok_id: "key_workshop", base_url: "http://192.168.1.20:8080/v1", label: "Shed" };
  expect(await api.call("account.UpdateByok", same)).toMatchObject({
    label: "Shed",
    base_url_private: true,
  });
  // n runs from 3 to 9: seven more keys must go in before the next one is refused.
  for (let n = 3; n < 10; n++) await api.call("account.AddByok", KEY);
  await expect(api.call("account.AddByok", KEY)).rejects.toMatchObject({ code: "LIMIT_EXCEEDED" });
});

test("the plan's list is the user's to change, until it is reset or the plan changes", async () => {
  const { service, api, models } = setUp();
  // The plan's key heads the list for as long as the plan is paid, so the first entry is enough.
  const planKey = async () => (await api.call("account.GetModelConfig", {})).byoks?.[0];
  const byok_id = "key_plus";
  await api.call("account.UpdateByok", { byok_id, models: ["gpt-6"] });
  // With "gpt-6" as the plan's only model, the service's group for "claude_code" is empty and
  // drops out, which moves a subscription to the front.
  expect(models.choices("claude_code").groups?.[0]?.source).toBe("user_subscription");
  expect(await planKey()).toMatchObject({ models: ["gpt-6"], models_customized: true });
  models.planKey.fallBack();
  expect(await planKey()).toMatchObject({ models_customized: true, models_fallback: true });
  await api.call("account.UpdateByok", { byok_id, reset_models: true });
  const { models_customized, models_fallback } = (await planKey()) ?? {};
  // Both flags must be absent from the answer after a reset: false wouldn't pass.
  expect([models_customized, models_fallback]).toEqual([undefined, undefined]);
  // Without a paid plan its key leaves the list, and the user's first own key moves up.
  service.plan.of("usr_mara").end();
  expect(await planKey()).toMatchObject({ byok_id: "key_studio" });
});

test("the default passes on with its account, which waits to go while the computer is stopped", async () => {
  const { service, api, models } = setUp();
  const accounts = async () => {
    const { subscriptions = [] } = await api.call("account.GetModelConfig", {});
    return subscriptions.filter(({ provider }) => provider === "chatgpt");
  };
  const rename = api.call("account.RenameSubscription", {
    account_id: "sub_chatgpt",
    name: "CLAUDE",
  });
  await expect(rename).rejects.toMatchObject({ body: { details: { reason: "name_taken" } } });

  // An offline cloud computer makes cloudRuns false, so disconnecting can only be noted. The
  // account stays listed as disconnecting, but choices must already leave it out.
  service.machines.of("usr_mara").change({ machine_id: "mch_cloud", status: "offline" });
  await api.call("account.DisconnectSubscription", { account_id: "sub_chatgpt" });
  expect(await accounts()).toMatchObject([{ disconnecting: true }, { state: "needs_reauth" }]);
  expect(models.choices("codex").groups?.map(({ source_ref }) => source_ref)).not.toContain(
    "sub_chatgpt",
  );
  service.machines.of("usr_mara").change({ machine_id: "mch_cloud", status: "online" });
  // Matching an array also checks its length: the first account must be gone, not just moved down.
  expect(await accounts()).toMatchObject([{ account_id: "sub_chatgpt_home", is_default: true }]);
});
