import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { openFile } from "@/common/files/openFile";
import { type Payload, payloadOf } from "@/common/files/payload";
import { pickFiles, pickPhotos } from "@/common/files/pickers";
import { putBytes } from "@/common/files/putBytes";
import { useLatest } from "@/common/load/useLatest";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import { useAccount } from "@/data/account/useAccount";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { createBreather } from "@/services/platform/breather";
import { nextTurn } from "@/services/platform/nextTurn";
import { sha256Hex } from "@/services/platform/sha256Hex";
import { signedInService } from "@/services/services";
import { useServices, useSignedInService } from "@/services/useServices";
import { LocalUpload } from "./localUpload";
import { unseenFailure } from "./uploadTexts";

const CHUNK_CONTENT_TYPE = "application/octet-stream";

type Options = {
  /** A project that there is already. */
  projectId?: string;
  /** Whether the picker may open by itself, which it does once. */
  enabled: boolean;
};

/** What goes on without its sheet, until another one opens and takes it over. */
const sheetlessUpload = signedInService({
  create: () => createStore<{ upload?: LocalUpload<Payload> }>(() => ({})),
  clear: (sheetless) => sheetless.getState().upload?.end(),
});

/** The upload of one sheet, which ends with it unless it is told to outlast it. */
export function useLocalUpload({ projectId, enabled }: Options) {
  const { api, platform, runtime, realtime, waitingLoads } = useServices();
  const translator = useLatest(useT());
  const { workspaceId } = useAccount();
  const feed = useShellFeed();
  const sheetless = useSignedInService(sheetlessUpload);
  const [upload] = useState(
    () =>
      sheetless.getState().upload ??
      new LocalUpload<Payload>(
        {
          api,
          scheduler: runtime.scheduler,
          workspaceId,
          feed,
          randomId: runtime.randomId,
          pickFiles,
          pickPhotos,
          letGo: platform.cachedFiles.letGo,
          put: (url, part, signal) => putBytes(url, part, CHUNK_CONTENT_TYPE, signal),
          inFront: () => untilVisible(realtime),
          reach: (ask) => waitingLoads.reach(ask),
          tellFailure: (name, error) => showToast(unseenFailure(name, error, translator.current)),
          partOf: payloadOf,
          sha256: sha256Hex,
          read: openFile,
          breather: () => createBreather(nextTurn),
        },
        projectId,
      ),
  );
  useEffect(() => {
    sheetless.setState({ upload: undefined });
    const end = upload.open();
    return () => {
      if (sheetless.getState().upload !== upload) end();
    };
  }, [upload, sheetless]);
  useEffect(() => {
    if (enabled) upload.pickByItself();
  }, [enabled, upload]);
  const { pick, retry, cancel } = upload;
  const outlastSheet = () => sheetless.setState({ upload });
  const end = () => {
    sheetless.setState({ upload: undefined });
    upload.end();
  };
  return {
    ...useStore(upload.store),
    pick,
    pickPhotos: upload.pickPhotos,
    retry,
    cancel,
    outlastSheet,
    end,
  };
}

const untilVisible = (realtime: RealtimeClient) =>
  new Promise<void>((resolve) => {
    const look = () => {
      if (!realtime.clientActivity.visible) return;
      stop();
      resolve();
    };
    const stop = realtime.onActivityChange(look);
    look();
  });
