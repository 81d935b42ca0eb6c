import { abortable } from "@/core/api/abortable";
import type { Urgency } from "@/core/contract/entry";
import type { AbortSignalLike } from "@/core/ports";

/** Android sends so many requests to one host at once. Those beyond would wait where none can pass another. */
const PLACES = 5;
/** Each urgency leaves a place free for the next one, so that no read waits for a less urgent one to end. */
const placesFor = (urgency: Urgency) => PLACES - 3 + urgency;
/** What takes so long may hang, and others needn't wait for it. */
const HELD_MS = 10_000;

type Turn = { urgency: Urgency; begin(): void };

/** Lets a few requests run at once, the most urgent first. */
export class SendingPlaces {
  private readonly waiting = new Set<Turn>();
  private readonly running = new Set<Turn>();

  /** Sends once there is a place. An abort gives the place in the queue up at once. */
  async run<T>(
    send: () => Promise<T>,
    { urgency = 1, signal }: { urgency?: Urgency; signal?: AbortSignalLike },
  ): Promise<T> {
    const turn: Turn = { urgency, begin() {} };
    const begun = new Promise<void>((resolve) => {
      turn.begin = resolve;
    });
    this.waiting.add(turn);
    this.beginNext();
    let held: ReturnType<typeof setTimeout> | undefined;
    try {
      await abortable(begun, signal);
      held = setTimeout(() => this.leave(turn), HELD_MS);
      return await send();
    } finally {
      clearTimeout(held);
      this.leave(turn);
    }
  }

  private leave(turn: Turn): void {
    this.waiting.delete(turn);
    this.running.delete(turn);
    this.beginNext();
  }

  private beginNext(): void {
    const [next] = [...this.waiting].sort((a, b) => b.urgency - a.urgency);
    if (!next || this.running.size >= placesFor(next.urgency)) return;
    this.waiting.delete(next);
    this.running.add(next);
    next.begin();
  }
}
