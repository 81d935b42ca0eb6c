import type { Environment } from "@/core/contract/lifecycle";
import type { ServiceClock } from "../clock";

/** What the computer tells of itself at each step, and how much of the whole time that step takes. */
const STEPS = [
  {
    name: "reserving",
    share: 0.25,
    told: { state: "provisioning", provision_phase: "creating_instance" },
  },
  {
    name: "installing",
    share: 0.4,
    told: { state: "provisioning", provision_phase: "initializing" },
  },
  { name: "without_address", share: 0.2, told: { state: "running", provision_phase: undefined } },
  { name: "with_address", share: 0.15, told: { egress_ip: "203.0.113.24" } },
] as const satisfies readonly { name: string; share: number; told: Partial<Environment> }[];

export type SetupStep = (typeof STEPS)[number]["name"];

export type SetupOptions = {
  /** How long it takes. */
  readyAfterMs?: number;
  /** It stands still at this step until it is told to go on. */
  until?: SetupStep;
};

type Ears = { told(fields: Partial<Environment>): void; ready(): void };

/** A cloud computer that is being set up. It begins when somebody first asks, so that nobody misses it. */
export class Setup {
  private at = 0;
  private timer: unknown;
  private begun = false;
  private readonly wholeMs: number;
  private until: SetupStep | undefined;

  constructor(
    private readonly clock: ServiceClock,
    { readyAfterMs, until }: SetupOptions & { readyAfterMs: number },
    private readonly ears: Ears,
  ) {
    this.wholeMs = readyAfterMs;
    this.until = until;
    ears.told(STEPS[0].told);
  }

  begin(): void {
    if (this.begun) return;
    this.begun = true;
    this.next();
  }

  /** Goes on to that step, or to the end. */
  goOn(until?: SetupStep): void {
    this.until = until;
    this.begun = true;
    this.next();
  }

  stop(): void {
    this.clock.scheduler.clearTimeout(this.timer);
  }

  private next(): void {
    this.stop();
    const step = STEPS[this.at];
    if (!step || step.name === this.until) return;
    this.timer = this.clock.scheduler.setTimeout(() => {
      this.at += 1;
      const reached = STEPS[this.at];
      if (reached) {
        this.ears.told(reached.told);
        this.next();
      } else this.ears.ready();
    }, step.share * this.wholeMs);
  }
}
