import { Platform } from "react-native";
import type { StoreApi } from "zustand/vanilla";
import { completeConnectorOAuth } from "@/core/account/connectorOAuth";
import type { ApiClient } from "@/core/api/apiClient";
import type { ConnectorCallback } from "@/core/contract/connector";
import type { KvStorage } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";
import { showToast } from "@/design";
import { t } from "@/i18n/t";
import type { PlatformPort } from "../platform/platformPort";

/** What somebody has left the app for, to do it in the browser. */
type Errand = "signIn" | "clerkSignIn" | "connect";
type Note = { errand: Errand; at: number };

const NOTE = ["prefs", "mobile.browserErrand"] as const;
const FRESH_MS = 600_000;

const queue = new SerialQueue();

/**
 * Keeps a note on the phone for as long as the store says that its user is in the browser: the system
 * may end the app meanwhile. Returns the function that ends it.
 */
export function noteErrand<State>(
  errand: Errand,
  storage: KvStorage,
  store: Pick<StoreApi<State>, "getState" | "subscribe">,
  isOut: (state: State) => boolean,
): () => void {
  // The app's other windows would take the note of this one for an old one.
  if (Platform.OS === "web") return () => {};
  let noted = false;
  const note = (out: boolean) => {
    if (out === noted) return;
    noted = out;
    const write = () =>
      out
        ? storage.set(...NOTE, { errand, at: Date.now() } satisfies Note)
        : storage.delete(...NOTE);
    queue.run(write).catch(() => {});
  };
  note(isOut(store.getState()));
  const stop = store.subscribe((state) => note(isOut(state)));
  return () => {
    stop();
    note(false);
  };
}

/** Whether the note of the last run was looked for. Any later one is about an errand that still goes on. */
let isRead = false;

type Ports = {
  api: Pick<ApiClient, "call">;
  platform: Pick<PlatformPort, "storage" | "auth" | "browserSignIn" | "connectorOAuth">;
};

/** Goes on with an errand that the end of the last run has interrupted, or tells of it, once. */
export async function mendInterruption({ api, platform }: Ports): Promise<void> {
  const { storage, auth, browserSignIn, connectorOAuth } = platform;
  if (isRead) return;
  isRead = true;
  const note = await storage.get<Note>(...NOTE);
  if (!note) return;
  await storage.delete(...NOTE);
  const { errand, at } = note;
  // An interrupted sign-in matters only to a user who is signed out, an interrupted connection only to
  // one who is signed in.
  if (Date.now() - at > FRESH_MS || auth.signedIn() !== (errand === "connect")) return;
  if (errand === "signIn" && browserSignIn.resume()) return;
  if (errand !== "connect") return showToast(t("Signing in was interrupted. Try again."));
  // The page may have led back after all, and started the app by that.
  const callbacks: ConnectorCallback[] = [];
  connectorOAuth.onCallback((callback) => callbacks.push(callback))();
  const [result] = await Promise.all(callbacks.map((each) => completeConnectorOAuth(api, each)));
  showToast(
    result?.status === "connected" ? t("Connected") : t("Connecting was interrupted. Try again."),
  );
}
