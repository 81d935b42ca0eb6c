import type { Reply } from "./exchange";
import type { RequestPlan } from "./planRequest";
import { RepeatedWrite, type RepeatedWritePorts } from "./repeatedWrite";
import type { SendOptions } from "./requestSender";

/**
 * If the user asks for a write again within this time after its first reply got lost, it is sent under
 * the same key.
 */
const KEPT_KEY_MS = 5 * 60_000;

type Write = {
  operationId: string;
  plan: RequestPlan;
  options: SendOptions;
  /** The caller's own key, if it has one. */
  ownKey?: string;
};

/** Sends a client's writes, and knows for each what a lost reply means. */
export class Writes {
  /** By module of the service. */
  private readonly lastOfModule = new Map<string, RepeatedWrite>();

  constructor(private readonly ports: RepeatedWritePorts) {}

  /**
   * A write that may be repeated goes out under the key of the same one before it, if only the answer
   * to that got lost: within five minutes, for the same user, and with no other write of its module
   * between them. What only asks or opens has a key of its own each time: what the lost answer told may
   * have ended since.
   */
  send(
    { operationId, plan, options, ownKey }: Write,
    send: (options: SendOptions) => Promise<Reply>,
  ): Promise<Reply> {
    const last = this.lastOf(operationId);
    const sendAs = (idempotencyKey: SendOptions["idempotencyKey"]) =>
      send({ ...options, idempotencyKey });
    const isWrite = options.entry.write !== "asksOnly";
    if (isWrite && options.retry && !ownKey) {
      return last.send((keyFor) => sendAs((userId) => keyFor(JSON.stringify([userId, plan]))));
    }
    return sendAs(() => {
      if (isWrite) last.another();
      return ownKey ?? this.ports.randomId();
    });
  }

  private lastOf(operationId: string): RepeatedWrite {
    const [module = ""] = operationId.split(".");
    const last = this.lastOfModule.get(module) ?? new RepeatedWrite(this.ports, KEPT_KEY_MS);
    this.lastOfModule.set(module, last);
    return last;
  }
}
