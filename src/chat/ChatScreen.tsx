import { useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { LateSpinner } from "@/common/views/LateSpinner";
import { PageState } from "@/common/views/PageState";
import { isRefusal } from "@/core/api/repeatedWrite";
import { selectOutbox } from "@/core/outbox/outbox";
import { ownValue } from "@/core/ownValue";
import { isLocalExec } from "@/data/account/machines";
import { titleOf } from "@/data/feed/sessionTexts";
import { isPlusProvisioning } from "@/data/plan/plusSource";
import { projectIdOf } from "@/data/projects/projectFacts";
import { KeyboardAvoidingPage, useTheme } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { drafts, selectDraft } from "@/services/remembered/drafts";
import { useServices, useSignedInService } from "@/services/useServices";
import { selectRowCount } from "@/timeline/rows/rowsStore";
import { policyOf } from "./attachments/attachPolicy";
import { useAttachments } from "./attachments/useAttachments";
import { Composer } from "./composer/Composer";
import type { ComposerHandle } from "./composer/composerProps";
import { SlashPanel } from "./composer/SlashPanel";
import { useChoiceParts } from "./composer/useChoiceParts";
import { useComposerVoice } from "./composer/useComposerVoice";
import { useChatHeader } from "./header/useChatHeader";
import type { TimelineHandle } from "./list/scroll/timelineHandle";
import { useScrollTriggers } from "./list/scroll/useScrollTriggers";
import { Timeline } from "./list/Timeline";
import { tailItems } from "./list/tailItems";
import { useEditSubmit } from "./list/useEditSubmit";
import { Notices } from "./notices/Notices";
import { useSessionDiff } from "./panel/changes/useSessionDiff";
import { NO_PORTS } from "./panel/preview/ports";
import { useSessionPorts } from "./panel/preview/useSessionPorts";
import { usePlanGateEnv } from "./planGate/usePlanGateEnv";
import { useQueueActions } from "./queue/useQueueActions";
import { useQueuedMessages } from "./queue/useQueuedMessages";
import { PreviewCard } from "./rows/answer/PreviewCard";
import { TaskSummary } from "./rows/answer/TaskSummary";
import { ChatActionsCtx } from "./rows/chatActions";
import { PausedLine } from "./rows/status/PausedLine";
import type { TailItem } from "./rows/timelineItem";
import { useRowActions } from "./rows/useRowActions";
import { OutboxRow } from "./rows/user/OutboxRow";
import { QueuedRow } from "./rows/user/QueuedRow";
import { chatErrorText } from "./session/chatErrorText";
import { OriginLine } from "./session/OriginLine";
import { isRunningState } from "./session/runningState";
import { useChatSession } from "./session/useChatSession";
import { useSpokenNews } from "./spoken/useSpokenNews";

/** By a session's state: why it takes no message any more. */
const CLOSED: Readonly<Record<string, string>> = {
  archived: textKey("This session is archived"),
  deleted: textKey("This session was deleted"),
};

/** One session: what was said and done, what goes on now, and the box to say something. */
export function ChatScreen({ route }: ScreenProps<"Chat">) {
  const { sessionId, title = "", jump } = route.params;
  const { color } = useTheme();
  const translator = useT();
  const { outbox, stores } = useServices();
  const navigation = useNavigation();
  const timeline = useRef<TimelineHandle>(null);
  const composer = useRef<ComposerHandle>(null);

  const chat = useChatSession(sessionId);
  const { session, error, reload, caps, delivery, model, fetching, plus, plusPending, quota } =
    chat;
  const running = isRunningState(session?.state);
  const closed = session && ownValue(CLOSED, session.state);
  const isEmpty = useStore(stores.rows, selectRowCount(sessionId)) === 0;
  const unsent = useStore(outbox.store, selectOutbox(sessionId));
  const texts = useSignedInService(drafts).store;
  const hasDraft = useStore(texts, (state) => selectDraft(sessionId)(state) !== "");
  const { queue, reload: reloadQueue } = useQueuedMessages(sessionId, running);
  const queueActions = useQueueActions(sessionId, running, caps, composer, reloadQueue);
  const rowActions = useRowActions(sessionId, composer);
  const attachments = useAttachments(sessionId, policyOf(caps, isLocalExec(session)));
  const choiceParts = useChoiceParts(session, model);
  const submitEdit = useEditSubmit(sessionId, timeline);
  const voice = useComposerVoice(sessionId);
  const planGate = usePlanGateEnv(sessionId, session, plus, plusPending);
  useScrollTriggers(timeline, sessionId, jump);
  useChatHeader(route, session ? titleOf(session, translator) : title, caps);

  const projectId = projectIdOf(session);
  const ports = useSessionPorts(projectId, sessionId);
  const changes = useSessionDiff(sessionId, { enabled: projectId !== undefined && !running });
  const changed = changes.files?.length ?? 0;

  const tail = tailItems({
    outbox: unsent,
    queue,
    summary: !running && changed > 0,
    previews: running ? NO_PORTS : ports,
    paused: false,
  });
  useSpokenNews(sessionId, tail, chat.caughtUp);
  const renderTail = (item: TailItem) => {
    if (item.tail === "paused") return <PausedLine />;
    if (item.tail === "queue") return <QueuedRow msg={item.msg} actions={queueActions} />;
    if (item.tail === "preview") return <PreviewCard port={item.port} />;
    if (item.tail === "summary") {
      return (
        <TaskSummary sessionId={sessionId} files={changed} add={changes.add} del={changes.del} />
      );
    }
    return (
      <OutboxRow
        entry={item.entry}
        onRetry={(clientMsgId) => void outbox.retry(sessionId, clientMsgId)}
        onRemove={(clientMsgId) => outbox.remove(sessionId, clientMsgId)}
      />
    );
  };

  // The service doesn't know the session, or refuses it. After any other failure one can write all the same,
  // and what was written before the service could say so stays in sight.
  const refused = !session && isEmpty && isRefusal(error) && chatErrorText(error, translator);
  if (refused && !hasDraft && unsent.length === 0 && attachments.count === 0) {
    return <PageState state="error" icon error={refused} onRetry={reload} />;
  }
  return (
    <KeyboardAvoidingPage style={[styles.page, { backgroundColor: color.canvas }]}>
      <View style={styles.page}>
        <ChatActionsCtx value={rowActions}>
          <Timeline
            ref={timeline}
            sessionId={sessionId}
            tail={tail}
            renderTail={renderTail}
            canEdit={caps?.supports_rewind === true}
            onEditSubmit={submitEdit}
            plusProvisioning={isPlusProvisioning(plus, quota)}
            planGate={planGate}
            header={<OriginLine sessionId={sessionId} />}
            bottomInset={8}
          />
        </ChatActionsCtx>
        {fetching && isEmpty && unsent.length === 0 ? <LateSpinner /> : null}
      </View>
      <Composer
        // Another session may come into the same screen. What the input still tells of then belongs to
        // the one before.
        key={sessionId}
        ref={composer}
        sessionId={sessionId}
        above={
          <Notices
            sessionId={sessionId}
            session={session}
            quota={quota}
            onSwitchSource={() => navigation.navigate("ChatModel", { sessionId, page: "source" })}
          />
        }
        onFocus={() => timeline.current?.pauseEdit()}
        running={running}
        steerSupported={caps?.supports_steer === true}
        delivery={delivery}
        voice={voice}
        attachments={attachments}
        SlashPanel={SlashPanel}
        {...choiceParts}
        contextUsed={session?.context_tokens}
        contextWindow={model?.context_window}
        blocked={refused || (closed && translator.t(closed))}
      />
    </KeyboardAvoidingPage>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
