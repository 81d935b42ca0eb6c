import { memo, type ReactNode, useSyncExternalStore } from "react";
import { type LayoutChangeEvent, View } from "react-native";
import { OpeningCtx } from "@/design";
import { ApprovalCard } from "../approvals/ApprovalCard";
import type { PlanGateEnv } from "../planGate/gateUi";
import { AnswerChunkView } from "../rows/answer/AnswerChunkView";
import { MediaRowView } from "../rows/answer/MediaRowView";
import { ResultView } from "../rows/answer/ResultView";
import type { AnswerSummary } from "../rows/rowProps";
import { ActionGroupView } from "../rows/run/ActionGroupView";
import { PlanCard } from "../rows/run/PlanCard";
import { RunHeadView } from "../rows/run/RunHeadView";
import { StreamThinkingView } from "../rows/run/StreamThinkingView";
import { SubagentRowView } from "../rows/run/SubagentRowView";
import { ThinkingView } from "../rows/run/ThinkingView";
import { DividerView } from "../rows/status/DividerView";
import { ErrorRowView } from "../rows/status/ErrorRowView";
import { PlanGateView } from "../rows/status/PlanGateView";
import { ScheduleRowView } from "../rows/status/ScheduleRowView";
import { StatusRowView } from "../rows/status/StatusRowView";
import type { TailItem, TimelineItem } from "../rows/timelineItem";
import { SupersededView } from "../rows/user/SupersededView";
import { UserMessage } from "../rows/user/UserMessage";
import { isWritten, type LiveItems } from "./liveItems";
import { RowBoundary } from "./RowBoundary";
import type { RowHeights } from "./scroll/rowHeights";

export type TimelineRowProps = {
  item: TimelineItem;
  /** The space above the item, which depends on the item before it. */
  space: number;
  /** How far its touch box may reach beyond it, below. */
  room: number;
  gutter: number | undefined;
  /** Answer text between the steps of a run. */
  narr: boolean;
  live: boolean;
  canRetry: boolean;
  /** For a result. */
  summary?: () => AnswerSummary;
  /** Both for a held message. */
  provisioning?: boolean;
  planGate?: PlanGateEnv;
  renderTail: (item: TailItem) => ReactNode;
  /** Told how high the row is. */
  heights: RowHeights;
  texts: LiveItems;
  /** Told of a press that is about to make the row higher or lower, and makes the change. */
  onOpen: (key: string, change: () => void) => void;
};

/** One item of the list. It re-renders only when one of its props changes. */
export const TimelineRow = memo(function TimelineRow(props: TimelineRowProps) {
  const { space, gutter, heights, texts, onOpen } = props;
  // Finished and growing text use the same component, so it isn't remounted when the text ends.
  const item = useSyncExternalStore(isWritten(props.item) ? texts.subscribe : neverChanges, () =>
    texts.latest(props.item),
  );
  const measure = ({ nativeEvent }: LayoutChangeEvent) =>
    heights.measured(item.key, nativeEvent.layout.height);
  return (
    <View id={item.key} onLayout={measure} style={{ paddingTop: space, paddingHorizontal: gutter }}>
      <OpeningCtx value={(change) => onOpen(item.key, change)}>
        <RowBoundary item={item}>
          <ItemView {...props} item={item} />
        </RowBoundary>
      </OpeningCtx>
    </View>
  );
});

const neverChanges = () => () => {};

function ItemView(props: TimelineRowProps) {
  const { item, room, narr, live, canRetry, summary, renderTail, ...gate } = props;
  switch (item.kind) {
    case "tail":
      return renderTail(item);
    case "streamAnswer":
      return <AnswerChunkView markdown={item.chunk.markdown} done={!item.last} narr={narr} />;
    case "streamThinking":
      return (
        <StreamThinkingView
          text={item.text}
          startedAt={item.startedAt}
          ended={item.ended}
          durationMs={item.durationMs}
          initial={item.initial}
        />
      );
    case "answerChunk":
      return <AnswerChunkView markdown={item.markdown} done narr={narr} />;
    case "user":
      return <UserMessage row={item} />;
    case "runHead":
      return <RunHeadView row={item} />;
    case "thinking":
      return <ThinkingView row={item} />;
    case "actionGroup":
      return <ActionGroupView row={item} live={live} room={room} />;
    case "plan":
      return <PlanCard row={item} live={live} />;
    case "subagent":
      return <SubagentRowView row={item} live={live} />;
    case "result":
      return summary ? <ResultView row={item} summary={summary} /> : null;
    case "status":
      return <StatusRowView row={item} canRetry={canRetry} />;
    case "error":
      return <ErrorRowView row={item} canRetry={canRetry} />;
    case "media":
      return <MediaRowView row={item} />;
    case "superseded":
      return <SupersededView row={item} />;
    case "schedule":
      return <ScheduleRowView row={item} />;
    case "planGate":
      return <PlanGateView row={item} provisioning={gate.provisioning} env={gate.planGate} />;
    case "divider":
      return <DividerView row={item} />;
    case "approval":
      return <ApprovalCard row={item} />;
    case "turnGap":
      return null;
    default:
      return item satisfies never;
  }
}
