import { useState } from "react";
import { useAction } from "@/common/load/useAction";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { isCode } from "@/core/api/errors";
import type { ModelChoiceGroup } from "@/core/contract/catalog";
import type { Session } from "@/core/contract/session";
import { useShellFeed } from "@/data/feed/useShellFeed";
import type { ModelPick } from "@/data/models/modelChoices";
import { draftOf, sameDraft } from "@/data/models/modelDraft";
import { distinctGroups, findGroup, findModel } from "@/data/models/modelGroups";
import { confirmAlert } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { chatErrorText } from "../../session/chatErrorText";
import { useChatSession } from "../../session/useChatSession";
import { ModelPages } from "./ModelPages";
import type { ModelPagesProps } from "./modelPagesProps";
import { afterPick, radazevidAllowed } from "./modelPick";
import { switchSessionModel } from "./switchSessionModel";

type Props = Pick<ModelPagesProps, "page" | "onPage"> & { sessionId: string };

/** "Done" switches the open session over, on the service. */
export function SessionModelSheet({ sessionId, ...paging }: Props) {
  const translator = useT();
  const { t, errText } = translator;
  const { api, platform, newSessionPrefs } = useServices();
  const feed = useShellFeed();
  const close = useCloseScreen();
  const { session, caps, plus, quota, ...chat } = useChatSession(sessionId, { sync: false });
  const [picked, setPicked] = useState<ModelPick>();
  const [switched, setSwitched] = useState<boolean>();

  const choices = distinctGroups(chat.choices);
  const base = draftOf(session, choices);
  const pick = picked ?? { draft: base, effortPicked: false };
  const group = findGroup(choices, pick.draft.group);
  const modelChanged = !sameDraft(pick.draft, base);
  const wasOn = session?.radazevid === true;
  // The switch is hidden for a model that doesn't support it, and a hidden change must not be sent.
  const hasSwitch = radazevidAllowed(caps, findModel(group, pick.draft.model));
  const radazevid = hasSwitch ? (switched ?? wasOn) : wasOn;
  const dirty = modelChanged || radazevid !== wasOn;

  const confirmCompact = () =>
    confirmAlert({
      title: t("Compact the conversation?"),
      message: t(
        "The new model has a smaller context window. Earlier messages will be summarized before it continues.",
      ),
      confirm: t("Switch"),
    });

  const switchTo = async (to: ModelChoiceGroup) => {
    const onSession = (record: Session) => feed.putFetched([record]);
    if (modelChanged) {
      const record = await switchSessionModel({
        api,
        sessionId,
        harness: session?.harness,
        base,
        ...pick,
        group: to,
        confirmCompact,
        onSession,
        prefs: newSessionPrefs,
        userId: platform.auth.userId(),
      });
      if (!record) return undefined;
    }
    if (radazevid !== wasOn) {
      const request = { session_id: sessionId, enabled: radazevid };
      onSession(await api.call("session.SetRadazevid", request));
    }
    return close();
  };
  const save = useAction(switchTo, {
    failed: (error) =>
      isCode(error, "CONFLICT")
        ? errText(error, t("Can’t switch while the agent is working. Try again after this turn."))
        : chatErrorText(error),
  });

  function confirm() {
    if (dirty && group && !save.underWay) save.run(group);
    else close();
  }

  const error = session ? chat.choicesError : chat.error;
  return (
    <ModelPages
      {...paging}
      ready={choices !== undefined && session !== undefined}
      error={error ? chatErrorText(error, translator) : undefined}
      onRetry={session ? chat.reloadChoices : chat.reload}
      harness={session?.harness}
      choices={choices}
      caps={caps}
      plus={plus}
      quota={quota}
      draft={pick.draft}
      onDraft={(next, reason) => setPicked(afterPick(pick, next, reason))}
      radazevid={radazevid}
      onRadazevid={setSwitched}
      saving={save.underWay}
      dirty={dirty}
      onConfirm={confirm}
    />
  );
}
