import type { ReactNode, Ref } from "react";
import type { PlanGateEnv } from "../planGate/gateUi";
import type { TailItem } from "../rows/timelineItem";
import type { TimelineHandle } from "./scroll/timelineHandle";

export type TimelineProps = {
  sessionId: string;
  /** The items below the newest row, rendered by `renderTail`. Both must keep their identity. */
  tail: readonly TailItem[];
  renderTail: (item: TailItem) => ReactNode;
  /** Whether the session's agent can go back to a message. */
  canEdit: boolean;
  /** Fails when the edit could not be sent. */
  onEditSubmit: (seq: number, text: string) => Promise<void>;
  /** Both for the rows of held messages. */
  plusProvisioning?: boolean;
  planGate?: PlanGateEnv;
  /** Above the oldest row. */
  header?: ReactNode;
  /** Room below the newest item. */
  bottomInset?: number;
  ref?: Ref<TimelineHandle>;
};
