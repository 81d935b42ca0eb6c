import type { ReplyOf } from "@/core/contract/calls";
import type { ServiceClock } from "../clock";
import { ServiceError } from "../serviceError";

const DURATION_MS = 4000;

type Status = ReplyOf<"account.GetDataDeletion">["status"];

/** Deletions of accounts. Each takes a few seconds, in which its account can still ask how it stands. */
export class Deletions {
  /** How those that begin from now on end; "running" never does. */
  outcome: "succeeded" | "failed" | "running" = "succeeded";
  private readonly byId = new Map<string, Status>();

  constructor(private readonly clock: ServiceClock) {}

  /** `deleteAccount` runs at the end of one that succeeds. */
  begin(deleteAccount: () => void): string {
    const id = `op_deletion_${this.byId.size + 1}`;
    const { outcome } = this;
    this.byId.set(id, "running");
    this.clock.scheduler.setTimeout(() => {
      this.byId.set(id, outcome);
      if (outcome === "succeeded") deleteAccount();
    }, DURATION_MS);
    return id;
  }

  statusOf(id: string): Status {
    if (!this.byId.has(id)) throw new ServiceError("NOT_FOUND");
    return this.byId.get(id);
  }
}
