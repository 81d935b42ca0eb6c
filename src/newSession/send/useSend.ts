import { useMemo } from "react";
import { useStore } from "zustand";
import { stagedUploadPorts } from "@/common/files/stagedUpload";
import { useFocusGained } from "@/common/load/useFocusGained";
import { useLeaveFor } from "@/common/navigation/useLeaveFor";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { SheetChoices } from "../sheetChoices";
import { type FirstMessage, SendRoad } from "./sendRoad";

/** Whoever took the message says whether it has arrived. */
type Message = { take(): Promise<FirstMessage>; ended(arrived: boolean): void };

/** What "Start" does. It goes on when the user leaves the sheet meanwhile, but then opens nothing. */
export function useSend(choices: SheetChoices, { take, ended }: Message) {
  const { api, runtime, platform, newSessionDraft, hasSignedOut } = useServices();
  const translator = useT();
  const navigation = useNavigation();
  const leaveFor = useLeaveFor();
  const feed = useShellFeed();
  const road = useMemo(
    () =>
      new SendRoad({
        ...stagedUploadPorts(api),
        choices,
        storage: platform.storage,
        scheduler: runtime.scheduler,
        randomId: () => runtime.randomId(),
        userId: platform.auth.userId,
        getToken: platform.auth.getToken,
      }),
    [api, choices, platform, runtime],
  );

  const send = async () => {
    const draft = newSessionDraft.get();
    const outcome = await road.send(take, translator);
    // A file on its way doesn't end with its user, and the next one would hear of its failure.
    if (hasSignedOut()) return;
    if (outcome.kind !== "nothing") ended(outcome.kind === "sent");
    if (outcome.kind === "failed") {
      showToast(outcome.text);
      // The project may have been deleted on another device.
      void feed.refreshProjects();
    }
    if (outcome.kind === "confirm") {
      if (navigation.isFocused()) navigation.navigate("AdminRisk", { mode: "first" });
      else showToast(translator.t("Not sent"));
    }
    if (outcome.kind === "sent") {
      // Another sheet may be open by now, and its choices must not be reset.
      if (newSessionDraft.get() === draft) newSessionDraft.reset();
      void feed.refresh();
      leaveFor("Chat", { sessionId: outcome.sessionId });
    }
  };

  useFocusGained(async () => {
    if (await road.mayResume()) await send();
  });

  return { ...useStore(road.store), send };
}
