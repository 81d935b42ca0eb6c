import type { ReactNode, Ref } from "react";
import type { PlanGateEnv } from "../planGate/gateUi";
import type { TailItem } from "../rows/timelineItem";

export type TimelineProps = {
  sessionId: string;
  /** What stands below the newest row; `renderTail` draws it. Both keep their identity. */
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

export type TimelineHandle = {
  /**
   * To the newest item, and along with whatever comes next. If the user didn't cause it, somebody who
   * is editing a message or writing an answer stays there.
   */
  scrollToEnd(causedByUser?: boolean): void;
  /** To a row; nothing happens when it isn't in the list. */
  scrollToKey(key: string): void;
};
