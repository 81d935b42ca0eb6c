import type { Open } from "./entry";
import type {
  SideChatErrorCodeValues,
  SideChatEventKindValues,
  SideChatRoleValues,
  SideChatTurnStateValues,
} from "./values/sideChat";

/** A conversation beside a session, which leaves the session's own log alone. */
export type SideChatRecord = {
  side_chat_id: string;
  turns?: readonly SideChatTurn[];
};

/** One question with its answer. */
export type SideChatTurn = {
  turn_id: string;
  /** The client's id of the question. Sending it again goes on with the same turn. */
  client_msg_id: string;
  state: Open<typeof SideChatTurnStateValues>;
  /** Rises each time the answer begins anew. */
  attempt?: number;
  input?: string;
  /** Markdown; it grows while it streams. */
  output?: string;
  /** A short label for each. */
  tool_steps?: readonly string[];
  error_code?: Open<typeof SideChatErrorCodeValues>;
  /** To be shown as it is. */
  error_message?: string;
};

/** The payload of a user event "side_chat.event": how a turn goes on. */
export type SideChatEvent = {
  side_chat_id: string;
  turn_id: string;
  attempt: number;
  /** Its place within the attempt, from 0. */
  seq: number;
  kind: Open<typeof SideChatEventKindValues>;
  /** A piece of the answer, or at the turn's end the whole of it. */
  text?: string;
  tool_name?: string;
  tool_summary?: string;
  error_code?: SideChatTurn["error_code"];
  error_message?: string;
};

/** What was said before, for a service that keeps no side chat for long. */
export type SideChatHistory = readonly {
  role: (typeof SideChatRoleValues)[number];
  text: string;
}[];
