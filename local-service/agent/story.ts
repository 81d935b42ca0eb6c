import type { MessageAttachment } from "@/core/contract/session";
import type { Payload } from "../sessions/sessionLog";
import type { EventStep, TurnScript } from "./turnScript";

/** What has happened in a session so far: its messages with the turns that answered them. */
export type Story = readonly Chapter[];

export type Chapter = {
  /** Minutes since the chapter before. */
  later?: number;
  /** The user's message. */
  text: string;
  attachments?: readonly MessageAttachment[];
  /** Further fields of the message, such as what triggered it. */
  message?: Payload;
  /** The message replaces the one before, with all that came of it; the log says so before or after it. */
  edits?: "told_before" | "told_after";
  /** Between the message and the turn. */
  before?: readonly EventStep[];
  script: TurnScript;
  /** After the turn has ended. */
  after?: readonly EventStep[];
};
