import { createApiClient } from "@/core/api/apiClient";
import { createClientCore } from "@/core/clientCore";
import type { Runtime } from "@/core/ports";
import { ServiceClock } from "@/core/serviceClock";
import { resetStore } from "@/core/stores/resetStore";
import { createRowsStore } from "@/timeline/rows/rowsStore";
import { createSubagentsStore } from "@/timeline/subagents/subagentsStore";
import { clientUntil } from "./clientUntil";
import { guarded } from "./guarded";
import type { PlatformPort } from "./platform/platformPort";
import { report } from "./platform/report";
import { deleteStrayFiles } from "./remembered/draftFiles";
import { deleteDraftsOfOthers } from "./remembered/drafts";
import { createNewSessionDraft } from "./remembered/newSessionDraft";
import { newSessionPrefsFor } from "./remembered/newSessionPrefs";
import type { Services, Stores } from "./services";
import { bindScopeToAuth, createSignedInScope } from "./signedInScope";
import { WaitingLoads } from "./waitingLoads";

type ServicesOptions = {
  platform: PlatformPort;
  runtime: Runtime;
  apiBase: string;
  clientVersion: string;
  checkHost?: () => Promise<boolean>;
};

/** Empties every store, so that one added later can't be forgotten here. */
function forgetUserData({ account, ...others }: Stores): void {
  for (const store of Object.values(others)) resetStore<unknown>(store);
  // Its revision must keep rising, or a component would mistake the last user's models for the next
  // one's.
  account.getState().setAccount({ status: "unknown" });
  account.getState().resetAccountData();
}

/**
 * Builds the services of the process. Nothing connects yet. What is built here keeps the one API
 * client; screens and per-user services get theirs from `scope.services`. The order matters: listeners
 * hear of a sign-in or sign-out in the order of registering, so first the API client, then the scope,
 * then the draft, then push.
 */
export function createServices(options: ServicesOptions): Services {
  const { platform, runtime, apiBase, clientVersion, checkHost } = options;
  const { auth, storage, cachedFiles, push } = platform;
  const serviceClock = new ServiceClock();
  const api = createApiClient({
    runtime,
    auth,
    baseUrl: apiBase,
    headers: () => ({ "X-Client-Version": clientVersion }),
    onError: (operationId, error) => report.failedCall(operationId, error),
    onReply(date, askedAt) {
      waitingLoads.answered();
      serviceClock.hear(date, askedAt);
    },
    onWritten: (operationId) => operationId.startsWith("session.") && realtime.changed(),
    news: () => realtime.news,
  });
  const core = createClientCore({
    runtime,
    api,
    storage,
    apiBase,
    deviceId: platform.deviceId(),
    clientVersion,
    auth,
    checkHost,
  });
  const { realtime, outbox } = core;
  const waitingLoads = new WaitingLoads({ realtime, scheduler: runtime.scheduler });
  const stores: Stores = {
    ...core.stores,
    rows: createRowsStore(),
    subagents: createSubagentsStore(),
  };
  const newSessionDraft = createNewSessionDraft(storage);
  const newSessionPrefs = newSessionPrefsFor(storage);

  let services: Services | undefined;
  const scope = createSignedInScope<Services>((hasEnded) => {
    if (!services) throw new Error("服务还没建好");
    return { ...services, api: clientUntil(hasEnded, api), hasSignedOut: hasEnded };
  }, auth);
  scope.onClear(() => {
    realtime.close();
    if (auth.signedIn()) realtime.open();
  });
  // If the sign-in ended without the user signing out, their unsent messages stay on the device.
  scope.onClear(() => (auth.lastUserId() ? outbox.leave() : outbox.clear()));
  scope.onClear(() => deleteDraftsOfOthers(storage, auth.lastUserId()));
  scope.onClear(() => auth.lastUserId() || cachedFiles.empty());
  scope.onClear(() => newSessionDraft.clear());
  scope.onClear(() => forgetUserData(stores));
  scope.onClear(() => waitingLoads.clear());
  bindScopeToAuth(scope, auth);

  // Messages that were never confirmed come back as failed. Without them the app still works.
  const restoreUnsent = () => outbox.restore().catch(() => {});
  if (auth.signedIn()) void restoreUnsent();
  /** Whose words the device holds. */
  let dataOwner = auth.userId() ?? auth.lastUserId();
  auth.onChange((signedIn) => {
    if (!signedIn) {
      dataOwner = auth.lastUserId();
      return;
    }
    // A chat that was still closing may have written its last events after the sign-out.
    forgetUserData(stores);
    const userId = auth.userId();
    if (userId === dataOwner) void restoreUnsent();
    else {
      // What another user wrote is still there when their sign-in got lost, or the app died while
      // signing out.
      outbox.clear().catch(() => {});
      deleteDraftsOfOthers(storage, userId).catch(() => {});
      void cachedFiles.empty();
    }
    dataOwner = userId;
    void newSessionDraft.load(userId);
  });
  void newSessionDraft.load(auth.userId());
  // After the first screen, but before anybody can have picked another file.
  const tidy = () => void guarded(() => deleteStrayFiles(storage, cachedFiles, Date.now()));
  runtime.scheduler.idle(tidy, 2000);

  push.controller.bind({
    register: (request) => api.call("notify.RegisterPushDevice", request),
    unregister: (request) => api.call("notify.UnregisterPushDevice", request),
  });
  void push.controller.start();

  services = {
    platform,
    runtime,
    api,
    hasSignedOut: () => false,
    realtime,
    stores,
    outbox,
    waitingLoads,
    serviceClock,
    newSessionDraft,
    newSessionPrefs,
    scope,
  };
  return services;
}
