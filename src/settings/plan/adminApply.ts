import { createStore } from "zustand/vanilla";
import type { Environment } from "@/core/contract/lifecycle";
import type { Scheduler } from "@/core/ports";
import { Timer } from "@/core/timer";
import { textKey } from "@/i18n/textKey";
import { type AdminState, applyPollDelay, vmAdmSettledToast, vmAdmState } from "./adminAccess";

type Applying = {
  /** The value that is being saved. */
  saving: boolean | null;
  /** A change was saved, and the computer hadn't reported since: with it, the last report before. */
  awaited: { reportedAt: string | undefined } | null;
};

type Ports = {
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  /** Writes the setting. */
  save(enabled: boolean): Promise<void>;
  /** Reads setting and report again. */
  reload(): void;
  /** Gets a text for `t`. */
  tell(text: string): void;
};

/**
 * How admin access stands. A failure that the computer reported before the last change says nothing
 * of it; one that it reported afterwards does.
 */
export function adminStateOf(
  enabled: boolean,
  env: Environment | null | undefined,
  awaited: Applying["awaited"],
): AdminState {
  const failedSince =
    env?.vm_admin_state === "failed" && env.vm_admin_reported_at !== awaited?.reportedAt;
  return vmAdmState(enabled, env, awaited !== null && !failedSince);
}

/** Changes of admin access that are made on a page: saves one at a time, and follows it until the computer has applied it. */
export class AdminApply {
  readonly store = createStore<Applying>(() => ({ saving: null, awaited: null }));
  private previous: AdminState | undefined;
  private readonly poll: Timer;

  constructor(private readonly ports: Ports) {
    this.poll = new Timer(ports.scheduler);
  }

  /** `reportedAt`: when the computer has last reported. */
  async save(enabled: boolean, reportedAt: string | undefined): Promise<void> {
    if (this.store.getState().saving !== null) return;
    this.store.setState({ saving: enabled });
    try {
      await this.ports.save(enabled);
      this.store.setState({ awaited: { reportedAt } });
    } catch {
      this.ports.tell(textKey("Couldn’t save. Try again."));
      this.ports.reload();
    }
    this.store.setState({ saving: null });
  }

  /** To be called whenever the state, or whether it is being read again, has changed. */
  follow(state: AdminState, loading: boolean): void {
    const { previous = state } = this;
    const text = vmAdmSettledToast(previous, state, this.store.getState().awaited !== null);
    this.previous = state;
    if (previous === "applying" && state !== "applying") this.store.setState({ awaited: null });
    if (text) this.ports.tell(text);
    const delay = applyPollDelay(state, loading);
    if (delay === null) this.poll.stop();
    else this.poll.start(delay, this.ports.reload);
  }

  stop = (): void => this.poll.stop();
}
