/*
 * Turns a user’s message into an event payload, and cuts a session’s title from its text.
 */
import type { QueuedMessage } from "@/core/contract/session";
import type { Random } from "../random";
import type { Payload } from "../sessions/sessionLog";

export type UserMessage = {
  clientMsgId?: string;
  text: string;
  attachments?: QueuedMessage["attachments"];
  /** Further fields of the event. */
  message?: Payload;
};

export function userPayload(message: UserMessage, random: Random): Payload {
  const { clientMsgId, text, attachments = [] } = message;
  // A missing `clientMsgId` and an empty list of attachments are left out altogether.
  // `message.message` comes last, so it can replace the fields above it.
  return {
    role: "user",
    message_id: random.id("msg"),
    ...(clientMsgId === undefined ? {} : { clientMsgId }),
    text,
    ...(attachments.length > 0 ? { attachments } : {}),
    delivery_state: "delivered",
    ...message.message,
  };
}

const LONGEST_TITLE = 60;

/** What a session is called until somebody names it: how its first message begins. */
export function titleOf(text: string): string {
  // `Array.from` splits by code point, so the cut below can’t fall inside a surrogate pair, as in
  // many emoji.
  const letters = Array.from(text.trim().split("\n")[0] ?? "");
  if (letters.length <= LONGEST_TITLE) return letters.join("");
  // Of 61 letters, 59 remain with the ellipsis, 60 in all.
  return `${letters.slice(0, LONGEST_TITLE - 1).join("")}…`;
}
