import type { KvStorage } from "@/core/ports";
import type { BrowserSignInFlow } from "../signin/browserSignInFlow";
import type { MobileAuth } from "../signin/mobileAuth";
import type { ClipboardPort } from "./device/clipboardPort";
import type { ConnectorOAuthPort } from "./device/connectorOAuth";
import type { SharePort } from "./device/sharePort";
import type { CachedFiles } from "./files/cachedFilesPort";
import type { NotifyPort } from "./push/notifyPort";
import type { PushPort } from "./push/pushPort";

/** What this client can do, of the capabilities that desktop clients have. */
export const MOBILE_CAPS = {
  isClient: false,
  canSync: false,
  canRunLocal: false,
  canNativePreview: false,
  hasSystemTitlebar: false,
  canSystemNotify: true,
  canLocalFiles: false,
  canSelfUpdate: false,
} as const;

/** Subscribes to an event that never happens on a phone. */
const never = () => () => {};

/** Members of the platform that are the same on every phone. */
export const PHONE_FACTS = {
  caps: MOBILE_CAPS,
  previewHost: { mode: "iframe" },
  files: {},
  onCapabilitiesChanged: never,
  onOpenSession: never,
  onOpenRoute: never,
} as const;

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
  browserSignIn: BrowserSignInFlow;
  storage: KvStorage;
  cachedFiles: CachedFiles;
  clipboard: ClipboardPort;
  /** Opens a web or mail address outside the app; any other is ignored. */
  openExternal(address: string | undefined): void;
  /** The same for what a web page within the app asks for, which may be nobody's wish. */
  openFromPage(address: string): void;
  share: SharePort;
  /** Asks yes or no. */
  confirm(message: string): Promise<boolean>;
  notify: NotifyPort;
  push: PushPort;
  connectorOAuth: ConnectorOAuthPort;
};
