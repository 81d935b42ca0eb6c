import { pause } from "../api/abortable";
import { AbortFlag } from "../api/abortFlag";
import type { ApiClient } from "../api/apiClient";
import { ZhEnError } from "../api/errors";
import type { ParamsOf } from "../contract/calls";
import type { SendReply } from "../contract/session";
import type { Scheduler } from "../ports";
import { isTransientSendError, SendTimeoutError, SIGNED_OUT_MSG } from "./sendFailure";

export type SendMessageOptions = {
  api: Pick<ApiClient, "call">;
  scheduler: Scheduler;
  retryDelayMs: number;
  /** For one attempt. */
  sendTimeoutMs: number;
};

/**
 * Sends a message, and once more if the first failure may pass. Both attempts carry the same id, by
 * which the service recognises a message that it has had already. `user` ends the wait between them.
 */
export async function sendMessage(
  options: SendMessageOptions,
  clientMsgId: string,
  request: ParamsOf<"session.SendMessage">,
  user: AbortFlag,
): Promise<SendReply> {
  try {
    return await sendOnce(options, clientMsgId, request);
  } catch (error) {
    if (!isTransientSendError(error)) throw error;
  }
  await pause(options.scheduler, options.retryDelayMs, user).catch(() => {});
  if (user.aborted) throw new ZhEnError(SIGNED_OUT_MSG);
  return sendOnce(options, clientMsgId, request);
}

async function sendOnce(
  { api, scheduler, sendTimeoutMs }: SendMessageOptions,
  idempotencyKey: string,
  request: ParamsOf<"session.SendMessage">,
): Promise<SendReply> {
  const signal = new AbortFlag();
  const call = api.call("session.SendMessage", request, { idempotencyKey, signal });
  return new Promise((resolve, reject) => {
    const timer = scheduler.setTimeout(() => {
      reject(new SendTimeoutError());
      signal.abort();
    }, sendTimeoutMs);
    call.then(resolve, reject).finally(() => scheduler.clearTimeout(timer));
  });
}
