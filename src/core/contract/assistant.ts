import { type Empty, type Entries, entry, type Open, once, type Page, repeatable } from "./entry";
import type { AssistantUnavailableReasonValues } from "./values/assistant";

/** Whether the built-in assistant can answer, and which chat questions go to. */
export type AssistantStatus = {
  available?: boolean;
  /** Why it can't. */
  reason?: Open<typeof AssistantUnavailableReasonValues>;
  /** What to tell the user meanwhile, as paragraphs. */
  static_guidance?: readonly string[];
  /** The current chat, which is an ordinary session; absent before the first question. */
  session_id?: string;
};

/** One of the user's chats with the assistant. */
export type AssistantSession = { session_id: string; title?: string; last_active_at?: string };

export const assistantCalls = {
  "assistant.GetStatus": entry<{ params: Empty; reply: AssistantStatus }>(),
  /** The answer comes as events of the session. Asked again under its id, a question counts once. */
  "assistant.Ask": once<{
    params: { question: string; client_msg_id: string };
    reply: { session_id?: string; status?: AssistantStatus };
  }>(),
  /** Ends the current chat, so that the next question begins another. */
  "assistant.Reset": repeatable<{ params: Empty; reply: AssistantStatus }>(),
  "session.ListAssistantSessions": entry<{
    params: { page?: Page };
    reply: { items?: readonly AssistantSession[] };
  }>(),
} satisfies Entries;
