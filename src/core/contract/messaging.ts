import { type Entries, entry } from "./entry";
import type { SessionEvent } from "./session";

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

export const messagingCalls = {
  "messaging.FetchMessages": entry<{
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
} satisfies Entries;
