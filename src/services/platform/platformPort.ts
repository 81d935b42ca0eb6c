import type { KvStorage } from "@/core/ports";
import type { MobileAuth } from "../signin/mobileAuth";
import type { ConnectorOAuthPort } from "./connectorOAuth";
import type { PushPort } from "./push";

export type ClipboardPort = {
  writeText(text: string): Promise<void>;
  readText(): Promise<string>;
};

/** What screens ask of the phone or the browser. */
export type PlatformPort = {
  deviceId: string;
  auth: MobileAuth;
  storage: KvStorage;
  clipboard: ClipboardPort;
  /** Opens a web or mail address outside the app; any other is ignored. */
  openExternal(address: string | undefined): void;
  push: PushPort;
  connectorOAuth: ConnectorOAuthPort;
};
