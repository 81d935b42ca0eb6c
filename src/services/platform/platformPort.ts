import type { KvStorage } from "@/core/ports";
import type { MobileAuth } from "../signin/mobileAuth";
import type { ConnectorOAuthPort } from "./device/connectorOAuth";
import type { NotifyPort } from "./device/notifyPort";
import type { PHONE_FACTS } from "./device/phoneFacts";
import type { PushPort } from "./device/push";
import type { SharePort } from "./device/sharePort";

export type ClipboardPort = {
  writeText(text: string): Promise<void>;
  readText(): Promise<string>;
};

export type AppInfo = {
  version: string;
  platform: string;
  /** Tags of the user's preferred languages, the most wanted first. */
  languages: string[];
};

/** What screens ask of the phone or the browser. */
export type PlatformPort = typeof PHONE_FACTS & {
  appInfo(): AppInfo;
  deviceId(): string;
  auth: MobileAuth;
  storage: KvStorage;
  clipboard: ClipboardPort;
  /** Opens a web or mail address outside the app; any other is ignored. */
  openExternal(address: string | undefined): void;
  share: SharePort;
  /** Asks yes or no. */
  confirm(message: string): Promise<boolean>;
  notify: NotifyPort;
  push: PushPort;
  connectorOAuth: ConnectorOAuthPort;
};
