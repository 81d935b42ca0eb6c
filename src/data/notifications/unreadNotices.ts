import { createStore } from "zustand/vanilla";
import type { RealtimeEvent } from "@/core/contract/frames";
import { fieldsOf } from "@/core/contract/outsideData";
import { type Services, signedInService } from "@/services/services";

type Ports = Pick<Services, "api" | "realtime" | "platform">;

/** While the phone shows pushes, so many of the latest notices are searched for those that were read. */
const LATEST = 50;

/**
 * How many notices the signed-in user hasn't read, for whoever shows it. It follows the service by itself.
 * The same answers take away what the phone still shows of those that were read elsewhere: the service's
 * pushes about that reach the app only while it is in front.
 */
export class UnreadNotices {
  /**
   * The count is absent until its first answer has come, and stays through a call that fails. Each answer makes
   * another state, even with the same count.
   */
  readonly store = createStore<{ count?: number }>(() => ({}));
  /** Rises with each request and each count that comes without one, so that late answers are dropped. */
  private generation = 0;
  private readonly stopListening: (() => void)[];

  constructor(private readonly ports: Ports) {
    const { realtime } = ports;
    this.stopListening = [
      realtime.onUserEvent((event) => this.hear(event)),
      // The connection tells nothing of the notices that came without one.
      realtime.onStatusChange((status) => {
        if (status === "open") void this.refresh();
      }),
    ];
  }

  /** Never fails: the last count stays then. */
  refresh = async (): Promise<void> => {
    this.generation += 1;
    const asked = this.generation;
    const { api, platform } = this.ports;
    const shown = await platform.push.shown().catch(() => []);
    const params = shown.length > 0 ? { limit: LATEST } : { unread_only: true, limit: 1 };
    const reply = await api.call("notify.ListNotifications", params).catch(() => {});
    const read = reply?.items?.filter(({ read_at }) => read_at) ?? [];
    for (const { payload, dismiss } of shown) {
      if (read.some(({ notification_id: id }) => id === payload.notification_id)) dismiss();
    }
    if (asked !== this.generation) return;
    if (reply) this.store.setState({ count: reply.unread_count ?? 0 });
  };

  dispose(): void {
    for (const stop of this.stopListening) stop();
    this.set(undefined);
  }

  private hear({ type, payload }: RealtimeEvent): void {
    if (type !== "notify.read" && type !== "notify.created") return;
    const count = fieldsOf(payload).unread_count;
    if (type === "notify.read" && typeof count === "number") this.set(count);
    else void this.refresh();
  }

  /** The count came by itself. */
  private set(count: number | undefined): void {
    this.generation += 1;
    this.store.setState({ count });
  }
}

/** One count for each signed-in user. */
export const unreadNotices = signedInService({
  create: (services) => new UnreadNotices(services),
  clear: (notices) => notices.dispose(),
});
