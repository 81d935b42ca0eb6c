import {
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from "react";
import { FlatList, type ListRenderItemInfo, StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { useServices, useSignedInService } from "@/services/useServices";
import type { RunHeadRow } from "@/timeline/rows/displayRow";
import { selectRows } from "@/timeline/rows/rowsStore";
import { KeptApprovalsCtx } from "../approvals/keptApprovals";
import { LightboxHost } from "../lightbox/LightboxHost";
import { useGutter } from "../parts/useGutter";
import { EditCtx } from "../rows/messageEdit";
import { type RunFold, RunFoldCtx } from "../rows/runFold";
import type { TimelineItem } from "../rows/timelineItem";
import { isRunningState } from "../session/runningState";
import { SummaryGetters } from "./answerSummary";
import { itemSpace, roomBelow } from "./itemSpace";
import { type KeptView, keptViews } from "./keptView";
import { LiveItems } from "./liveItems";
import { NavMapButton } from "./NavMapButton";
import { rowFlags } from "./rowFlags";
import { visibleRows } from "./runRules";
import { RowHeights } from "./scroll/rowHeights";
import { useFollowing } from "./scroll/useFollowing";
import { useHeldRow } from "./scroll/useHeldRow";
import { TimelineRow } from "./TimelineRow";
import { timelineData } from "./timelineData";
import type { TimelineProps } from "./timelineProps";
import { useMessageEdit } from "./useMessageEdit";
import { useRunFolds } from "./useRunFolds";

/** Between the newest item and the edge of the list. */
const END_SPACE = 12;

/** A session from its first message to what the agent is writing now, the newest at the bottom. */
export function Timeline(props: TimelineProps) {
  const { sessionId } = props;
  const views = useSignedInService(keptViews);
  // Runs and rows of different sessions may have the same keys.
  return (
    <LightboxHost key={sessionId}>
      <SessionTimeline {...props} kept={views.of(sessionId)} />
    </LightboxHost>
  );
}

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
}: TimelineProps & { kept: KeptView }) {
  const { stores } = useServices();
  const rows = useStore(stores.rows, selectRows(sessionId));
  const busy = useStore(stores.sessions, ({ byId }) => isRunningState(byId[sessionId]?.state));
  const gutter = useGutter();
  const [texts] = useState(() => new LiveItems(stores, sessionId));
  const [heights] = useState(() => new RowHeights());
  const [summaries] = useState(
    () => new SummaryGetters(() => selectRows(sessionId)(stores.rows.getState())),
  );
  const list = useRef<FlatList<TimelineItem>>(null);
  const latest = useRef<readonly TimelineItem[]>([]);
  const indexOf = (key: string) => latest.current.findIndex((item) => item.key === key);
  const edit = useMessageEdit({ canEdit, onEditSubmit, busy, kept });
  // An edit from another device, or one whose reply was lost, takes the message and its box away.
  const edited = edit.key && rows.some(({ key }) => key === edit.key) ? edit.key : undefined;
  const rowOf = (key: string) => ({ key, index: () => indexOf(key) });
  const field = useStore(kept.approvals.focused);
  const writing = field !== null || edited !== undefined;
  const scroll = useFollowing(list, field, edited === undefined ? undefined : rowOf(edited));
  const folds = useRunFolds({ rows, busy, following: scroll.following, kept });

  const written = useSyncExternalStore(texts.subscribe, texts.list);
  const data = timelineData(visibleRows(rows, folds.isOpen), written, tail);
  const { process, live, retry } = rowFlags(rows, busy);

  useLayoutEffect(() => {
    latest.current = data;
  });
  useImperativeHandle(ref, () => ({
    scrollToEnd: (causedByUser = true) => {
      if (causedByUser || !writing) scroll.toEnd();
    },
    scrollToKey: (key) => scroll.toRow(rowOf(key)),
  }));

  const endSpace = END_SPACE + bottomInset;
  const hold = useHeldRow((key) => {
    const index = indexOf(key);
    return index < 0 ? undefined : heights.place(latest.current, index, endSpace);
  }, scroll);
  const runFold: RunFold = {
    ...folds,
    toggle(head) {
      hold(head.key);
      folds.toggle(head);
    },
  };

  const renderItem = ({ item, index }: ListRenderItemInfo<TimelineItem>) => {
    const { key } = item;
    const before = data[index + 1];
    const isBelowFolded = before?.kind === "runHead" && isFolded(before, folds);
    return (
      <TimelineRow
        item={item}
        space={itemSpace(item, before, isBelowFolded)}
        room={roomBelow(item, data[index - 1])}
        gutter={gutter}
        narr={process.has(key)}
        live={live.has(key)}
        canRetry={retry.has(key)}
        summary={item.kind === "result" ? summaries.of(key) : undefined}
        provisioning={item.kind === "planGate" ? plusProvisioning : undefined}
        planGate={item.kind === "planGate" ? planGate : undefined}
        renderTail={renderTail}
        heights={heights}
        texts={texts}
      />
    );
  };

  return (
    <RunFoldCtx value={runFold}>
      <EditCtx value={edit}>
        <KeptApprovalsCtx value={kept.approvals}>
          <FlatList
            ref={list}
            inverted
            data={data}
            renderItem={renderItem}
            keyExtractor={keyOf}
            getItemLayout={(_data, index) => heights.place(data, index, endSpace)}
            ListFooterComponent={
              header ? <View style={{ paddingHorizontal: gutter }}>{header}</View> : null
            }
            contentContainerStyle={[styles.content, { paddingTop: endSpace }]}
            maintainVisibleContentPosition={scroll.following ? undefined : FROM_SECOND}
            initialNumToRender={14}
            maxToRenderPerBatch={8}
            windowSize={11}
            keyboardDismissMode="interactive"
            keyboardShouldPersistTaps="handled"
            {...scroll.scrollProps}
          />
          {/* It would lie over the buttons of what is being written. */}
          {writing ? null : <NavMapButton sessionId={sessionId} atEnd={scroll.following} />}
        </KeptApprovalsCtx>
      </EditCtx>
    </RunFoldCtx>
  );
}

const keyOf = ({ key }: TimelineItem) => key;

const isFolded = (head: RunHeadRow, { isOpen }: RunFold) =>
  head.process.length > 0 && !isOpen(head);

/** While somebody reads further up, what is on the screen stays there. */
const FROM_SECOND = { minIndexForVisible: 1 };

const styles = StyleSheet.create({
  // The list is upside down: its end is the top, where a short chat begins.
  content: { flexGrow: 1, justifyContent: "flex-end" },
});
