import { type Empty, type Entries, entry, mostUrgent, type Open } from "./entry";
import type { SessionEvent } from "./session";
import type { RunnerPresenceStateValues } from "./values/runners";

/** A stretch of a session's log. */
export type FetchMessagesResponse = {
  messages?: readonly SessionEvent[];
  has_more?: boolean;
  /** From here on only when the end of the log was asked for, or what lies before an event. */
  has_more_before?: boolean;
  min_seq?: number;
  window_max_seq?: number;
  max_seq?: number;
  cut_mid_turn?: boolean;
};

/** Whether the program that runs the agent on the cloud computer answers. */
export type RunnerPresenceReply = {
  state?: Open<typeof RunnerPresenceStateValues>;
  unresponsive_since?: string;
};

export const messagingCalls = {
  "messaging.FetchMessages": mostUrgent(
    entry<{
      params: {
        since_seq?: number;
        before_seq?: number;
        tail?: boolean;
        limit?: number;
        /** Also the events that an edit has replaced. */
        include_superseded?: boolean;
      };
      reply: FetchMessagesResponse;
    }>(),
  ),
  "messaging.GetRunnerPresence": entry<{ params: Empty; reply: RunnerPresenceReply }>(),
} satisfies Entries;
