import type { ReactNode, Ref } from "react";
import type { MessageAttachment } from "@/core/contract/session";
import type { Delivery } from "@/core/contract/values/events";
import type { ComposerParts } from "./composerParts";

export type ComposerProps = ComposerParts & {
  sessionId: string;
  /** The agent works on a turn. */
  running: boolean;
  /** The session's agent takes messages into a running turn. */
  steerSupported: boolean;
  /** What the user prefers for messages to a working agent. */
  delivery: Delivery;
  /** Tokens in the model's context, and how many it holds. Without both there is no ring. */
  contextUsed?: number;
  contextWindow?: number;
  /** Why nothing can be sent, translated. */
  blocked?: string;
  /** Rendered above everything else, such as notices. */
  above?: ReactNode;
  /** The input has got the focus. */
  onFocus?: () => void;
  /** A message has been handed to the outbox. */
  onSent?: () => void;
  ref?: Ref<ComposerHandle>;
};

export type ComposerHandle = {
  /**
   * Puts a text into the composer, in place of what stands there or, with `append`, below it. Then
   * the input has the focus.
   */
  fill(text: string, append?: boolean): void;
  /** Why these attachments can't come into the composer, as an English text; null when they can. */
  restoreBlock(attachments: readonly MessageAttachment[]): string | null;
  focus(): void;
};
