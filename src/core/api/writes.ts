import type { Reply } from "./exchange";
import type { RequestPlan } from "./planRequest";
import { RepeatedWrite, type RepeatedWritePorts } from "./repeatedWrite";
import type { SendOptions } from "./requestSender";

/** So long after its first loss a write that is asked for again is taken for the same. */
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
  /** The newest request under way, by what it is about. */
  private readonly newest = new Map<string, string>();

  constructor(private readonly ports: RepeatedWritePorts) {}

  /**
   * A write that may be repeated goes out under the key of the same one before it, if that got no
   * answer: within five minutes, for the same user, and with no other write of its module between them.
   * It isn't tried again once the user has changed the same thing otherwise.
   */
  async send(
    { operationId, plan, options, ownKey }: Write,
    send: (options: SendOptions) => Promise<Reply>,
  ): Promise<Reply> {
    const { ports, newest } = this;
    if (options.entry.write === "asksOnly") {
      return send({ ...options, idempotencyKey: () => ownKey ?? ports.randomId() });
    }
    const last = this.lastOf(operationId);
    // The address of an action is that of its subject, a colon and the action.
    const [subject = ""] = plan.url.split(/[:?]/);
    const request = JSON.stringify(plan);
    newest.set(subject, request);
    const isOvertaken = () => newest.get(subject) !== request;
    const sendAs = (idempotencyKey: SendOptions["idempotencyKey"]) =>
      send({ ...options, idempotencyKey, isOvertaken });
    try {
      if (options.retry && !ownKey) {
        return await last.send((keyFor) => sendAs((userId) => keyFor(`${userId} ${request}`)));
      }
      return await sendAs(() => {
        last.another();
        return ownKey ?? ports.randomId();
      });
    } finally {
      if (!isOvertaken()) newest.delete(subject);
    }
  }

  private lastOf(operationId: string): RepeatedWrite {
    const [module = ""] = operationId.split(".");
    const last = this.lastOfModule.get(module) ?? new RepeatedWrite(this.ports, KEPT_KEY_MS);
    this.lastOfModule.set(module, last);
    return last;
  }
}
