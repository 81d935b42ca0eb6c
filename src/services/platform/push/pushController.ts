import { createStore } from "zustand/vanilla";
import { within } from "@/core/api/abortable";
import type { RegisterPushDeviceRequest } from "@/core/contract/notify";
import { fieldsOf, textOf } from "@/core/contract/outsideData";
import type { Scheduler } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";
import type { MobileAuth } from "../../signin/mobileAuth";
import { canRegisterPush, normalizeApnsToken } from "./deviceToken";
import type { PushNative } from "./pushNative";
import type { PushBinding, PushController, PushDeviceInfo, PushPermission } from "./pushPort";

const UNREGISTER_MS = 5000;

export type PushControllerOptions = {
  native: PushNative;
  auth: Pick<MobileAuth, "signedIn" | "userId" | "onChange" | "onBeforeSignOut">;
  device: PushDeviceInfo;
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  /** Takes diagnostic lines. They hold no secrets. */
  log?: (line: string) => void;
  unregisterTimeoutMs?: number;
};

const codeOf = (error: unknown) => textOf(fieldsOf(error).code);
const messageOf = (error: unknown) => (error instanceof Error ? textOf(error.message) : undefined);

/**
 * Keeps the service's record of this device true: it is there while its user is signed in and allows
 * notifications. Whatever changes that is one more step of a single queue, so no late answer undoes a
 * newer one.
 */
export function createPushController(options: PushControllerOptions): PushController {
  const { native, auth, device, scheduler, unregisterTimeoutMs = UNREGISTER_MS } = options;
  const { log = () => {} } = options;
  const remotePush = canRegisterPush(native.os);
  const known = createStore<PushPermission | null>(() => null);
  const queue = new SerialQueue();
  let binding: PushBinding | undefined;
  let token: string | undefined;
  /** Whom the service pushes to at which address, as of the last registration. */
  let registered: string | undefined;
  let started = false;
  let signingOut = false;

  function hold(next: PushPermission): PushPermission {
    const held = known.getState();
    if (held?.status === next.status && held.canAskAgain === next.canAskAgain) return held;
    known.setState(next, true);
    return next;
  }

  const isGranted = () => known.getState()?.status === "granted";

  async function knownToken(): Promise<string | undefined> {
    if (token) return token;
    try {
      token = normalizeApnsToken(await native.getDeviceToken());
    } catch {
      log("[push] 取 APNs 设备令牌失败");
    }
    return token;
  }

  function requestFor(apnsToken: string): RegisterPushDeviceRequest {
    const request: RegisterPushDeviceRequest = {
      platform: "ios",
      client_device_id: device.clientDeviceId,
      apns_token: apnsToken,
      bundle_id: device.bundleId,
      environment: device.environment,
    };
    const locale = device.locale();
    if (device.deviceName) request.device_name = device.deviceName;
    if (device.appVersion) request.app_version = device.appVersion;
    if (locale) request.locale = locale;
    return request;
  }

  async function register(): Promise<void> {
    const mayRegister = () => !signingOut && auth.signedIn() && isGranted();
    if (!remotePush || !binding || !mayRegister()) return;
    const apnsToken = await knownToken();
    // The user may have signed out while the system looked for its token.
    if (!apnsToken || !mayRegister()) return;
    const key = `${auth.userId() ?? ""}|${apnsToken}`;
    if (key === registered) return;
    try {
      await binding.register(requestFor(apnsToken));
      registered = key;
      log("[push] 已登记推送设备");
    } catch (error) {
      log(`[push] 登记推送设备失败：${codeOf(error) ?? "error"}`);
    }
  }

  async function unregister(): Promise<void> {
    registered = undefined;
    if (!remotePush || !binding || !auth.signedIn()) return;
    const { unregister: tell } = binding;
    try {
      const request = { client_device_id: device.clientDeviceId };
      await within(scheduler, unregisterTimeoutMs, () => tell(request));
      log("[push] 已注销推送设备");
    } catch (error) {
      log(`[push] 注销推送设备失败：${codeOf(error) ?? messageOf(error) ?? "error"}`);
    }
  }

  const registerSoon = () => {
    void queue.run(register);
  };

  /** Also where the service never heard of the sign-out, the last user's notifications end with it. */
  function forgetUser(): void {
    // Without the permission too.
    native.setBadge(0).catch(() => {});
    if (!remotePush) return;
    native.dismissAll().catch(() => {});
    void queue.run(async () => {
      registered = undefined;
      token = undefined;
      await native.stopPushes().catch(() => {});
    });
  }

  async function refreshPermission(): Promise<PushPermission> {
    const permission = hold(await native.getPermission());
    if (isGranted()) registerSoon();
    return permission;
  }

  return {
    remotePush,
    permission: known.getState,
    subscribe: known.subscribe,
    refreshPermission,
    async requestPermission() {
      const before = known.getState() ?? (await native.getPermission());
      if (before.status === "granted" || !before.canAskAgain) return hold(before);
      const permission = hold(await native.requestPermission());
      if (isGranted()) registerSoon();
      return permission;
    },
    openSettings: () => native.openSettings(),
    setBadge(count) {
      if (isGranted()) native.setBadge(Math.max(0, Math.floor(count))).catch(() => {});
    },
    bind(next) {
      binding = next;
      registerSoon();
    },
    async start() {
      if (started) return;
      started = true;
      auth.onChange((signedIn) => {
        signingOut = false;
        if (signedIn) registerSoon();
        else forgetUser();
      });
      if (!auth.signedIn()) forgetUser();
      auth.onBeforeSignOut(() => {
        signingOut = true;
        return queue.run(unregister);
      });
      native.onDeviceToken((reported) => {
        const next = normalizeApnsToken(reported);
        if (!next || next === token) return;
        token = next;
        registerSoon();
      });
      native.onPermissionChange(() => {
        refreshPermission().catch(() => {});
      });
      try {
        await refreshPermission();
      } catch {
        log("[push] 查通知权限失败");
      }
    },
    idle: () => queue.run(async () => {}),
  };
}
