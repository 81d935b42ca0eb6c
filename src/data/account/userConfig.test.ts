import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { Account } from "./account";
import { defaultDelivery, UserConfig } from "./userConfig";

function setUp(userId: string) {
  const { service, runtime, auth } = startLocalService({ scenario: "busy", userId });
  const api = createApiClient({ baseUrl: LOCAL_BASE_URL, runtime, auth });
  const stored = service.configuration.of(userId);
  return { stored, config: new UserConfig(api, new Account(api)) };
}

test("a change keeps all other fields as they came, also those of a newer client", async () => {
  const { stored, config } = setUp("usr_mara");
  stored.change({ tone: "dry", harness: null, rules: [null, { of: null }] } as object);
  const before = stored.record;
  await config.change({ default_message_delivery: "steer" });
  const version = (before?.version ?? 0) + 1;
  expect(stored.record).toEqual({ ...before, default_message_delivery: "steer", version });
  const shown = config.store.getState().record;
  expect(defaultDelivery(shown)).toBe("steer");
  expect(shown).not.toHaveProperty("harness");
});

test("who has no record yet gets one with the first choice", async () => {
  const { stored, config } = setUp("usr_jonas");
  expect(defaultDelivery(await config.read())).toBe("queue");
  expect(stored.record).toBeUndefined();
  await config.change({ default_message_delivery: "steer" });
  expect(stored.record).toMatchObject({ scope_id: "usr_jonas", version: 1 });
});

test("another client's change isn't overwritten", async () => {
  const { stored, config } = setUp("usr_mara");
  stored.changedElsewhere = { instructions: "Be quick" };
  const change = config.change({ default_message_delivery: "steer" });
  await expect(change).rejects.toMatchObject({ code: "CONFLICT" });
  expect(stored.record).toMatchObject({ instructions: "Be quick" });
  expect(stored.record?.default_message_delivery).toBeUndefined();
});
