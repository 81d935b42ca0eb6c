import type { Delivery } from "@/core/contract/values/events";
import { textKey } from "@/i18n/textKey";

/** How a message reaches the agent: at once, after its turn, or into the running turn. */
export type SendMode = "send" | Delivery;

export function sendMode(running: boolean, steerSupported: boolean, delivery: Delivery): SendMode {
  if (!running) return "send";
  return steerSupported ? delivery : "queue";
}

/** While the agent works and there is nothing to send, the same button stops it. */
export const sendButton = (running: boolean, hasContent: boolean): "send" | "stop" =>
  running && !hasContent ? "stop" : "send";

export const SEND_LABEL: Record<SendMode, string> = {
  send: textKey("Send"),
  queue: textKey("Queue"),
  steer: textKey("Steer"),
};

export const placeholderOf = (running: boolean): string =>
  running ? textKey("Message while it works…") : textKey("Reply…");

/** How full the model's context is, from 0 to 1; nothing as long as either count is missing. */
export function contextFraction(used?: number, window?: number): number | undefined {
  return used && window && window > 0 ? Math.min(1, Math.max(0, used / window)) : undefined;
}
