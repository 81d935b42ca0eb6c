/*
 * Exercises device registration and connector finishing through an API client that talks to the
 * local service, and the helpers for changing the credential source on plain objects. `start`
 * gives each test that needs one its own service and a spy on `api.call`. The spy still lets calls
 * through, so a test can look at what was sent and also at what the service made of it.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { describe, expect, it, vi } from "vitest";
import { createApiClient } from "../api/apiClient";
import type { ModelConfig } from "../contract/account";
import { completeConnectorOAuth, createConnectorOAuthFinisher } from "./connectorOAuth";
import { type DeviceToRegister, registerDevice } from "./registerDevice";
import {
  autoFallbackNoticeMsg,
  autoSourceFallbackOf,
  autoSourceFallbackSupported,
  defaultSendGroup,
  fallbackOrderOf,
} from "./sourceFallback";

function start() {
  const local = startLocalService({ scenario: "busy" });
  const { runtime, auth } = local;
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  return { ...local, api, call: vi.spyOn(api, "call") };
}

describe("registering a device", () => {
  // The name starts with U+0085, which `String.trim` doesn't count as white space, so trimming
  // alone would not give the expected "Desk".
  const device: DeviceToRegister = {
    clientDeviceId: "desk:1",
    name: "\u0085 Desk ",
    platform: "linux",
    renewClientDeviceId: () => "desk:2",
  };

  it("tells the service what it accepts and leaves out the rest", async () => {
    const { api, call } = start();
    const sent = async (fields: Partial<DeviceToRegister>) => {
      await registerDevice(api, { ...device, ...fields });
      // Going through JSON drops keys whose value is undefined, which leaves the body as it would
      // be sent.
      return JSON.parse(JSON.stringify(call.mock.lastCall?.[1]));
    };
    expect(await sent({ clientVersion: "1.0", hardwareKey: "a0".repeat(32) })).toEqual({
      client_device_id: "desk:1",
      name: "Desk",
      platform: "linux",
      client_version: "1.0",
      hardware_key: "a0".repeat(32),
    });
    // Each field breaks a different rule. The name is cut from 70 to 64 characters, though these
    // take 192 bytes in UTF-8. The version has only 22 characters but 66 bytes, and is left out
    // whole. The key differs from the accepted one above just in its upper-case letter.
    const odd = {
      name: "书".repeat(70),
      clientVersion: "版".repeat(22),
      hardwareKey: "A0".repeat(32),
    };
    expect(await sent(odd)).toEqual({
      client_device_id: "desk:1",
      name: "书".repeat(64),
      platform: "linux",
    });
    expect((await sent({ name: " " })).name).toBe("未命名电脑");
    expect((await sent({ name: " ", locale: "en" })).name).toBe("Unnamed computer");
    expect(await api.call("sync.ListDevices", {})).toMatchObject({
      devices: expect.arrayContaining([expect.objectContaining({ name: "Unnamed computer" })]),
    });
  });

  it("gives a revoked one a new id, if that is sound", async () => {
    const { api, service } = start();
    await registerDevice(api, device);
    // Revoked on the service's side, so the next registration under the same id is answered with
    // "revoked" and the caller gets the id from `renewClientDeviceId`.
    for (const known of service.syncDevices.of("usr_mara").all) known.status = "revoked";
    expect(await registerDevice(api, device)).toEqual({
      status: "revoked",
      clientDeviceId: "desk:2",
    });
    // A renewed id is checked as well: 65 characters are refused with a message that tells it from
    // a bad id passed in by the caller.
    const long = { ...device, renewClientDeviceId: () => "x".repeat(65) };
    await expect(registerDevice(api, long)).rejects.toThrow("新生成的 client_device_id 格式不对");
    const bad = registerDevice(api, { ...device, clientDeviceId: "a b" });
    await expect(bad).rejects.toThrow("client_device_id 格式不对");
  });
});

describe("finishing a connection", () => {
  const pending = { provider: "notion", status: "pending", finish: "token" } as const;
  const error = (reason: string) => ({ provider: "notion", status: "error", reason });

  it("turns every problem into a result", async () => {
    const { api, service } = start();
    const finish = (callback: object) => completeConnectorOAuth(api, { ...pending, ...callback });
    expect(await finish({ status: "connected" })).toEqual({
      provider: "notion",
      status: "connected",
    });
    // An error that came without a reason is reported as "internal".
    expect(await finish({ status: "error" })).toEqual(error("internal"));
    expect(await finish({ finish: undefined })).toEqual(error("missing_finish"));
    // The error code decides the reason: FORBIDDEN counts as a rejection, CONFLICT as a failure.
    // Neither makes the promise reject.
    service.trouble.call({ operation: "connector.FinishConnect", code: "FORBIDDEN" });
    expect(await finish({})).toEqual(error("finish_rejected"));
    service.trouble.call({ operation: "connector.FinishConnect", code: "CONFLICT" });
    expect(await finish({})).toEqual(error("finish_failed"));
  });

  it("happens once for each token, of which eight are remembered", async () => {
    const { api, call } = start();
    const finish = createConnectorOAuthFinisher(api);
    const same = await Promise.all([finish(pending), finish(pending), finish(pending)]);
    // Joined calls get the very same result object, so the set holds one entry.
    expect(new Set(same).size).toBe(1);
    for (let token = 1; token <= 8; token += 1) await finish({ ...pending, finish: `t${token}` });
    // One call for the three joined ones and one for each of t1 to t8. The eighth of these pushes
    // "token" out, so t1 below is still remembered while "token" costs a tenth call.
    expect(call).toHaveBeenCalledTimes(9);
    await finish({ ...pending, finish: "t1" });
    expect(call).toHaveBeenCalledTimes(9);
    await finish(pending);
    expect(call).toHaveBeenCalledTimes(10);
  });
});

it("reads the automatic change of source from a configuration that may lack it", () => {
  const read = (config: object | undefined) => [
    autoSourceFallbackSupported(config as ModelConfig),
    autoSourceFallbackOf(config as ModelConfig),
    fallbackOrderOf(config as ModelConfig),
  ];
  const source = { credential_source: "user_api_key", group: "k1" };
  const order = [source, null, { group: "k2" }];
  expect(read(undefined)).toEqual([false, {}, undefined]);
  // Support depends on the key being there, not on its value: null counts as supported but gives
  // no setting. An order that isn't an array is read as none.
  expect(read({ auto_source_fallback: null, fallback_order: {} })).toEqual([true, {}, undefined]);
  // Of the order, null and the entry without a `credential_source` are dropped.
  expect(read({ auto_source_fallback: false, fallback_order: order })).toEqual([
    true,
    { auto_source_fallback: false },
    [source],
  ]);
  expect(autoFallbackNoticeMsg("auto_fallback", "Plus", "Studio key").en).toBe(
    "Plus hit its usage limit. Switched to Studio key",
  );
  expect(autoFallbackNoticeMsg("auto_fallback_restore", "Plus", "x").zh).toBe(
    "Plus 额度已恢复，已切回",
  );
});

it("a message goes out with the default source, if that has models", () => {
  const group = (label: string, models: number, is_default_source = false) => ({
    ...{ source: "user_api_key", label, is_default_source },
    models: Array.from({ length: models }, (_, index) => ({ name: `m${index}` })),
  });
  // A default source without models is passed over for the first group that has some, but one with
  // models wins even when it comes later in the list.
  const [empty, plain, chosen] = [group("a", 0, true), group("b", 1), group("c", 1, true)];
  expect(defaultSendGroup([empty, plain, chosen])).toBe(chosen);
  expect(defaultSendGroup([empty, plain])).toBe(plain);
  expect([defaultSendGroup([empty]), defaultSendGroup(undefined)]).toEqual([undefined, undefined]);
});
