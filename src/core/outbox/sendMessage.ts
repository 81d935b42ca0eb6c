import { pause, within } from "../api/abortable";
import type { AbortFlag } from "../api/abortFlag";
import type { ApiClient } from "../api/apiClient";
import { ZhEnError } from "../api/errors";
import type { ParamsOf } from "../contract/calls";
import type { SendReply } from "../contract/session";
import type { Scheduler } from "../ports";
import { isTransientSendError, SendTimeoutError, SIGNED_OUT_MSG } from "./sendFailure";

/**
 * So long after it was last pressed, a message goes out no more by itself: the phone has slept meanwhile,
 * or the messages before it took their time, and the agent may have come to something else.
 */
export const MESSAGE_WITHIN_MS = 5 * 60_000;

export type SendMessageOptions = {
  api: Pick<ApiClient, "call">;
  scheduler: Scheduler;
  /** Wall-clock milliseconds. */
  now: () => number;
  retryDelayMs: number;
  /** For one attempt. */
  sendTimeoutMs: number;
};

/** On Send or Retry: when it was, and what a sign-out sets off. */
export type Press = { readonly pressedAt: number; readonly user: AbortFlag };

/**
 * Sends a message, and once more if the first failure may pass. Both attempts carry the same id, by
 * which the service recognises a message that it has had already. A sign-out ends the wait between them.
 */
export async function sendMessage(
  options: SendMessageOptions,
  clientMsgId: string,
  request: ParamsOf<"session.SendMessage">,
  { pressedAt, user }: Press,
): Promise<SendReply> {
  const send = () => {
    if (options.now() - pressedAt > MESSAGE_WITHIN_MS) throw new SendTimeoutError();
    return sendOnce(options, clientMsgId, request);
  };
  try {
    return await send();
  } catch (error) {
    if (!isTransientSendError(error)) throw error;
  }
  await pause(options.scheduler, options.retryDelayMs, user).catch(() => {});
  if (user.aborted) throw new ZhEnError(SIGNED_OUT_MSG);
  return send();
}

function sendOnce(
  { api, scheduler, sendTimeoutMs }: SendMessageOptions,
  idempotencyKey: string,
  request: ParamsOf<"session.SendMessage">,
): Promise<SendReply> {
  return within(
    scheduler,
    sendTimeoutMs,
    (signal) => api.call("session.SendMessage", request, { idempotencyKey, signal }),
    () => new SendTimeoutError(),
  );
}
