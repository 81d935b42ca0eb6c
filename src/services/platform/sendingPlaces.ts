import { abortable } from "@/core/api/abortable";
import type { AbortSignalLike } from "@/core/ports";

/** Android sends so many requests to one host at once. Those beyond would wait where none can pass another. */
const PLACES = 5;
/** One place stays free, so that an urgent request needn't wait for any other to end. */
const SHARED = PLACES - 1;
/** What takes so long may hang, and others needn't wait for it. */
const HELD_MS = 10_000;

type Turn = { urgent: boolean; begin(): void };

/** Lets a few requests run at once, urgent ones first. */
export class SendingPlaces {
  private readonly waiting = new Set<Turn>();
  private readonly running = new Set<Turn>();

  /** Sends once there is a place. An abort gives the place in the queue up at once. */
  async run<T>(
    send: () => Promise<T>,
    { urgent = false, signal }: { urgent?: boolean; signal?: AbortSignalLike },
  ): Promise<T> {
    const turn: Turn = { urgent, begin() {} };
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
    if (this.running.size === PLACES) return;
    const waiting = [...this.waiting];
    const isShared = this.running.size < SHARED;
    const next = waiting.find(({ urgent }) => urgent) ?? (isShared ? waiting[0] : undefined);
    if (!next) return;
    this.waiting.delete(next);
    this.running.add(next);
    next.begin();
  }
}
