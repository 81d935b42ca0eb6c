import type { RunnerPresenceReply } from "@/core/contract/messaging";
import { isoTime } from "../clock";

/** The program that runs one user's agents on the cloud computer. */
export class Runner {
  presence: RunnerPresenceReply = { state: "online" };

  turn(state: NonNullable<RunnerPresenceReply["state"]>, now: number): void {
    this.presence =
      state === "unresponsive" ? { state, unresponsive_since: isoTime(now) } : { state };
  }
}
