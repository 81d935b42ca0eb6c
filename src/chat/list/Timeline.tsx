import {
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from "react";
import { type FlatList, type ListRenderItemInfo, StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { LongList } from "@/common/views/LongList";
import { Listeners } from "@/core/listeners";
import { useServices, useSignedInService } from "@/services/useServices";
import type { RunHeadRow } from "@/timeline/rows/displayRow";
import { selectRows } from "@/timeline/rows/rowsStore";
import { KeptApprovalsCtx } from "../approvals/keptApprovals";
import { LightboxHost } from "../lightbox/LightboxHost";
import { useGutter } from "../parts/useGutter";
import { UserScrollCtx } from "../parts/userScroll";
import { JumpCtx } from "../rows/jumps";
import { EditCtx } from "../rows/messageEdit";
import { type RunFold, RunFoldCtx } from "../rows/runFold";
import type { TimelineItem } from "../rows/timelineItem";
import { isRunningState } from "../session/runningState";
import { SummaryGetters } from "./answerSummary";
import { itemSpace, roomBelow } from "./itemSpace";
import { type KeptView, keptViews } from "./keptView";
import { LiveItems } from "./liveItems";
import { NavMapButton } from "./NavMapButton";
import { ReadingOrder } from "./ReadingOrder";
import { rowFlags } from "./rowFlags";
import { type RunChoices, visibleRows } from "./runRules";
import { BEGINNING, RowHeights } from "./scroll/rowHeights";
import { TimelineScrollView } from "./scroll/TimelineScrollView";
import { useFollowing } from "./scroll/useFollowing";
import { TimelineRow } from "./TimelineRow";
import { timelineData } from "./timelineData";
import type { TimelineProps } from "./timelineProps";
import { useMessageEdit } from "./useMessageEdit";
import { useNarration } from "./useNarration";
import { type RunFoldInputs, useRunFolds } from "./useRunFolds";

/** Between the newest item and the edge of the list. */
const END_SPACE = 12;

/** A session from its first message to what the agent is writing now, the newest at the bottom. */
export function Timeline(props: TimelineProps) {
  const { sessionId } = props;
  const views = useSignedInService(keptViews);
  /** By session: which runs the user has opened or folded since this chat was opened. */
  const [choices, setChoices] = useState<ReadonlyMap<string, RunChoices>>(() => new Map());
  // Runs and rows of different sessions may have the same keys.
  return (
    <LightboxHost key={sessionId}>
      <SessionTimeline
        {...props}
        kept={views.of(sessionId)}
        choices={choices.get(sessionId)}
        onChoose={(chosen) => setChoices(new Map(choices).set(sessionId, chosen))}
      />
    </LightboxHost>
  );
}

type SessionTimelineProps = TimelineProps &
  Pick<RunFoldInputs, "choices" | "onChoose"> & { kept: KeptView };

function SessionTimeline({
  sessionId,
  tail,
  renderTail,
  canEdit,
  onEditSubmit,
  plusProvisioning,
  planGate,
  header,
  bottomInset = 0,
  ref,
  kept,
  choices,
  onChoose,
}: SessionTimelineProps) {
  const { stores } = useServices();
  const rows = useStore(stores.rows, selectRows(sessionId));
  const busy = useStore(stores.sessions, ({ byId }) => isRunningState(byId[sessionId]?.state));
  const gutter = useGutter();
  const [texts] = useState(() => new LiveItems(stores, sessionId));
  const [heights] = useState(() => new RowHeights(END_SPACE + bottomInset));
  const [summaries] = useState(
    () => new SummaryGetters(() => selectRows(sessionId)(stores.rows.getState())),
  );
  const [jumps] = useState(() => new Listeners<string>());
  const list = useRef<FlatList<TimelineItem>>(null);
  const edit = useMessageEdit({ canEdit, onEditSubmit, busy, kept });
  // An edit from another device, or one whose reply was lost, takes the message and its box away.
  const edited = edit.key && rows.some(({ key }) => key === edit.key) ? edit.key : undefined;
  const field = useStore(kept.approvals.focused);
  const { held, rules, open, scrollProps } = useFollowing(list, heights);
  const following = held === undefined;
  const mapYields = useStore(rules.mapYields);
  const folds = useRunFolds({ rows, busy, following, choices, onChoose });

  const written = useSyncExternalStore(texts.subscribe, texts.list);
  const data = timelineData(visibleRows(rows, folds.isOpen), written, tail);
  const { process, live, retry } = rowFlags(rows, busy);
  const isNarration = useNarration({ data, process, following });

  useLayoutEffect(() => rules.rendered(data, field ?? (edit.paused ? undefined : edited)));
  useImperativeHandle(ref, () => ({
    scrollToEnd() {
      edit.pause();
      rules.toEnd();
    },
    scrollToKey: (key) => rules.toRow(key, () => jumps.call(key)),
    pauseEdit: edit.pause,
  }));

  const runFold: RunFold = {
    ...folds,
    toggle(head) {
      rules.opens(head.key);
      folds.toggle(head);
    },
  };

  const renderItem = ({ item, index }: ListRenderItemInfo<TimelineItem>) => {
    const { key } = item;
    const before = data[index + 1];
    const narr = isNarration(key);
    const isBelowFolded = before?.kind === "runHead" && isFolded(before, folds);
    return (
      <TimelineRow
        item={item}
        space={itemSpace(item, before, isBelowFolded, narr)}
        room={roomBelow(item, data[index - 1])}
        gutter={gutter}
        narr={narr}
        live={live.has(key)}
        canRetry={retry.has(key)}
        summary={item.kind === "result" ? summaries.of(key) : undefined}
        provisioning={item.kind === "planGate" ? plusProvisioning : undefined}
        planGate={item.kind === "planGate" ? planGate : undefined}
        renderTail={renderTail}
        heights={heights}
        texts={texts}
        onOpen={open}
      />
    );
  };

  return (
    <RunFoldCtx value={runFold}>
      <EditCtx value={edit}>
        <KeptApprovalsCtx value={kept.approvals}>
          <JumpCtx value={jumps}>
            <UserScrollCtx value={rules.isUserScrolling}>
              <LongList
                ref={list}
                inverted
                data={data}
                renderItem={renderItem}
                keyExtractor={keyOf}
                getItemLayout={(_data, index) => heights.place(data, index)}
                ListHeaderComponent={ReadingOrder}
                // Also there when it is empty: by it a phone keeps the upper end of the oldest row in its place.
                ListFooterComponent={
                  <View
                    style={{ paddingHorizontal: gutter }}
                    onLayout={({ nativeEvent }) =>
                      heights.measured(BEGINNING, nativeEvent.layout.height)
                    }
                  >
                    {header}
                  </View>
                }
                contentContainerStyle={[styles.content, { paddingTop: END_SPACE + bottomInset }]}
                maintainVisibleContentPosition={
                  // New rows come above the tail, and the newest of them may grow.
                  following ? undefined : { minIndexForVisible: tail.length + 1 }
                }
                renderScrollComponent={(props) => <TimelineScrollView {...props} held={held} />}
                initialNumToRender={14}
                maxToRenderPerBatch={8}
                windowSize={11}
                keyboardDismissMode="interactive"
                keyboardShouldPersistTaps="handled"
                {...scrollProps}
              />
            </UserScrollCtx>
          </JumpCtx>
          {/* It would lie over the buttons of what is being written. */}
          {field || edited ? null : <NavMapButton sessionId={sessionId} hidden={mapYields} />}
        </KeptApprovalsCtx>
      </EditCtx>
    </RunFoldCtx>
  );
}

const keyOf = ({ key }: TimelineItem) => key;

const isFolded = (head: RunHeadRow, { isOpen }: RunFold) =>
  head.process.length > 0 && !isOpen(head);

const styles = StyleSheet.create({
  // The list is upside down: its end is the top, where a short chat begins.
  content: { flexGrow: 1, justifyContent: "flex-end" },
});
