import { useEffect, useRef, useState } from "react";
import { type Payload, readPayload } from "@/common/files/payload";
import { pickFiles } from "@/common/files/pickers";
import { putBytes } from "@/common/files/putBytes";
import { TransferLost } from "@/common/files/transfer";
import { msgText } from "@/common/format/keyedMsg";
import { useLatest } from "@/common/load/useLatest";
import { useNavigation } from "@/common/navigation/useNavigation";
import { confirmAlert, showToast } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { sha256Hex } from "@/services/platform/sha256Hex";
import { useServices } from "@/services/useServices";
import {
  CSHARE_CONTENT_TYPE,
  type ImportPorts,
  type ImportResult,
  type ImportStage,
  importCshare,
} from "./importPackage";

type Options = {
  dailyLimit?: number;
  /** Called after each attempt, which may have used up some of the day's quota. */
  onEnd: () => void;
};

/** Nobody can tell a file that is gone from a lost connection to it. */
const unreadable = (cause: unknown) => Promise.reject(new TransferLost(undefined, { cause }));

/**
 * Lets the user pick a session package, imports it and opens what it has become. An import goes on
 * when its page is left, but then nothing more is shown of it.
 */
export function usePackageImport({ dailyLimit, onEnd }: Options) {
  const { api, platform } = useServices();
  const navigation = useNavigation();
  const translator = useLatest(useT());
  const [stage, setStage] = useState<ImportStage>();
  const isOpen = useRef(false);
  const isRunning = useRef(false);
  const openPickers = useRef(0);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const ports: ImportPorts<Payload> = {
    read: (uri) => readPayload(uri).catch(unreadable),
    sha256: (body) => sha256Hex(body).catch(unreadable),
    create: (request) => api.call("session.CreateSessionImport", request),
    put: (url, body) => putBytes(url, body, CSHARE_CONTENT_TYPE),
    commit: (import_id) => api.call("session.CommitSessionImport", { import_id }),
    get: (import_id) => api.call("session.GetSessionImport", { import_id }),
    sleep: (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
    aborted: () => !isOpen.current,
    stage: (next) => {
      if (isOpen.current) setStage(next);
    },
  };

  const openChat = (sessionId: string) => navigation.navigate("Chat", { sessionId });

  const tell = async (result: ImportResult) => {
    const { t, tf } = translator.current;
    if (result.ok) {
      const { messageCount: n, sessionId } = result;
      showToast(
        n === undefined
          ? t("Imported")
          : tf(counted(n, textKey("Imported · {n} message"), textKey("Imported · {n} messages")), {
              n,
            }),
      );
      // Whoever has gone on to another screen meanwhile isn't taken away from it.
      if (navigation.isFocused()) openChat(sessionId);
      return;
    }
    const text = msgText(result, translator.current);
    const { sessionId } = result;
    if (!sessionId) {
      showToast(text);
      return;
    }
    const opens = await confirmAlert({ title: text, confirm: t("Open existing chat") });
    if (opens && isOpen.current) openChat(sessionId);
  };

  const pick = async () => {
    if (isRunning.current) return;
    // A phone refuses a second picker while one is open, which nobody needs to hear of. A browser may
    // never tell that its picker was closed, so nothing waits for that.
    const isFirst = openPickers.current === 0;
    openPickers.current += 1;
    const [file] = await pickFiles({
      multiple: false,
      onError: (error) => isFirst && showToast(translator.current.errText(error)),
    });
    openPickers.current -= 1;
    if (!file || isRunning.current || !isOpen.current) return;
    isRunning.current = true;
    setStage("hashing");
    const result = await importCshare(ports, file, { dailyLimit });
    void platform.cachedFiles.letGo(file.uri);
    isRunning.current = false;
    if (!isOpen.current) return;
    setStage(undefined);
    onEnd();
    await tell(result);
  };

  return { stage, pick };
}
