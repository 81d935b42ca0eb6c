import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { Account } from "@/data/account/account";
import { UserConfig } from "@/data/account/userConfig";
import { AssistantChat } from "./assistantChat";
import { configChanges } from "./configChanges";

function setUp(userId = "usr_mara") {
  const { service, runtime, auth, clock } = startLocalService({ scenario: "busy", userId });
  const api = createApiClient({ baseUrl: LOCAL_BASE_URL, runtime, auth });
  const chat = new AssistantChat(api, runtime.randomId);
  const config = new UserConfig(api, new Account(api));
  return { service, clock, chat, config, state: chat.store.getState };
}

test("a question that isn’t taken is back in the input, unless something new stands there", async () => {
  const { service, chat, state } = setUp();
  service.trouble.call({ operation: "assistant.Ask", code: "RATE_LIMITED", times: 2 });
  chat.setDraft(" Why? ");
  await expect(chat.askDraft()).rejects.toMatchObject({ code: "RATE_LIMITED" });
  expect(state()).toMatchObject({ draft: "Why?", pending: [], sending: false, asked: undefined });

  const asking = chat.askDraft();
  chat.setDraft("Something else");
  await expect(asking).rejects.toThrow();
  expect(state().draft).toBe("Something else");
  await chat.askDraft();
  expect(state()).toMatchObject({ draft: "", pending: [{ question: "Something else" }] });
});

test("a question that arrived, although its reply was lost, is asked once", async () => {
  const { service, chat, state } = setUp();
  service.trouble.call({ operation: "assistant.Ask", cut: true, afterEffect: true, times: 9 });
  await expect(chat.ask("Where are my invoices?")).rejects.toThrow();
  service.trouble.clear();
  await chat.askDraft();
  expect(service.sessions.get("usr_mara", state().current ?? "").accepted.size).toBe(1);
});

test("a reply that comes after “New chat” doesn’t bring the old chat back", async () => {
  const { service, chat, state } = setUp();
  service.trouble.call({ operation: "assistant.Ask", hold: true });
  const asking = chat.ask("Where are my invoices?");
  await chat.newChat();
  service.trouble.release();
  await asking;
  expect(state()).toMatchObject({ current: "", pending: [], sending: false });
  await chat.ask("And now?");
  expect(state().current).not.toBe("");
});

test("who can’t have an answer gets the reason in its place", async () => {
  const { chat, state } = setUp("usr_ines");
  await chat.ask("Hello?");
  expect(state().asked).toBeUndefined();
  expect(state().pending).toMatchObject([
    { question: "Hello?" },
    { unavailable: { reason: "no_subscription" } },
  ]);
});

test.each<{ payload: Record<string, string>; set: object }>([
  { payload: { byok_fallback_to_platform: "true" }, set: { byok_fallback_to_platform: true } },
  {
    payload: { byok_fallback_to_platform: "true", reasoning_effort: "low" },
    set: { byok_fallback_to_platform: true, reasoning_effort: "low" },
  },
])("applying $payload keeps all other settings", async ({ payload, set }) => {
  const { service, chat, config, state } = setUp();
  const stored = service.configuration.of("usr_mara");
  const { instructions } = stored.record ?? {};
  const record = await config.read();
  await chat.apply("a#0", configChanges(payload, record) ?? [], config, record);
  expect(state().decisions["a#0"]).toBe("ok");
  expect(stored.record).toMatchObject({ instructions, ...set });
  expect(config.store.getState().record).toMatchObject(set);
});

test("what another client has changed meanwhile is shown before anything is written", async () => {
  const { service, chat, config, state } = setUp();
  const payload = { reasoning_effort: "low" };
  const seen = await config.read();
  const stored = service.configuration.of("usr_mara");
  stored.change({ reasoning_effort: "max" });
  const changes = configChanges(payload, seen) ?? [];
  await expect(chat.apply("a#0", changes, config, seen)).rejects.toMatchObject({
    code: "CONFLICT",
  });
  expect(state().decisions["a#0"]).toBeUndefined();
  expect(stored.record?.reasoning_effort).toBe("max");
  const fresh = config.store.getState().record ?? {};
  expect(configChanges(payload, fresh)).toMatchObject([{ from: "max" }]);
  await chat.apply("a#0", changes, config, fresh);
  expect(stored.record?.reasoning_effort).toBe("low");
});
