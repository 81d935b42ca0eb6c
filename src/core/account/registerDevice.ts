import type { ApiClient } from "../api/apiClient";
import { errReason, isCode, ZhEnError } from "../api/errors";
import type { SyncDevice } from "../contract/sync";
import type { ZhEnMsg } from "../pair";
import { utf8Bytes } from "../utf8Bytes";

export const CLIENT_DEVICE_ID = /^[A-Za-z0-9._:-]{1,64}$/;
/** Code points. */
export const DEVICE_NAME_MAX = 64;
export const CLIENT_VERSION_MAX_BYTES = 64;
export const UNNAMED_DEVICE_MSG: ZhEnMsg = { zh: "未命名电脑", en: "Unnamed computer" };

const HARDWARE_KEY = /^[0-9a-f]{64}$/;
/** White space as most systems know it; the next-line character is missing from JavaScript's. */
const OUTER_BLANKS = /^[\s\u0085]+|[\s\u0085]+$/g;

const BAD_ID: ZhEnMsg = {
  zh: "client_device_id 格式不对",
  en: "The client_device_id is malformed",
};
const BAD_NEW_ID: ZhEnMsg = {
  zh: "新生成的 client_device_id 格式不对",
  en: "The newly made client_device_id is malformed",
};

export type DeviceToRegister = {
  clientDeviceId: string;
  name: string;
  locale?: "zh" | "en";
  platform: string;
  clientVersion?: string;
  hardwareKey?: string;
  /** Makes a new client device id and keeps it. */
  renewClientDeviceId(): string | Promise<string>;
};

export type Registration =
  | { status: "registered"; device: SyncDevice }
  /** The old id is barred for good; the device may register under the new one. */
  | { status: "revoked"; clientDeviceId: string };

/** Makes this computer known as one whose folders can be synced. */
export async function registerDevice(
  api: Pick<ApiClient, "call">,
  device: DeviceToRegister,
): Promise<Registration> {
  const { clientDeviceId, locale = "zh", platform, clientVersion, hardwareKey } = device;
  if (!CLIENT_DEVICE_ID.test(clientDeviceId)) throw new ZhEnError(BAD_ID);
  const name = [...device.name.replace(OUTER_BLANKS, "")].slice(0, DEVICE_NAME_MAX).join("");
  const versionFits = clientVersion && utf8Bytes(clientVersion) <= CLIENT_VERSION_MAX_BYTES;
  try {
    const registered = await api.call("sync.RegisterDevice", {
      client_device_id: clientDeviceId,
      name: name || UNNAMED_DEVICE_MSG[locale],
      platform,
      client_version: versionFits ? clientVersion : undefined,
      hardware_key: hardwareKey && HARDWARE_KEY.test(hardwareKey) ? hardwareKey : undefined,
    });
    return { status: "registered", device: registered };
  } catch (error) {
    const revoked =
      (isCode(error, "CONFLICT") || isCode(error, "UNAUTHENTICATED")) &&
      errReason(error) === "device_revoked";
    if (!revoked) throw error;
    const renewed = await device.renewClientDeviceId();
    if (!CLIENT_DEVICE_ID.test(renewed)) throw new ZhEnError(BAD_NEW_ID);
    return { status: "revoked", clientDeviceId: renewed };
  }
}
