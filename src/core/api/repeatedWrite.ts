import { ApiError, isCode } from "./errors";

/**
 * Whether the service has decided on the request itself. After any other failure, a reply that can't be
 * read and the word of something on the way included, the call may have taken effect.
 */
export const isRefusal = (error: unknown): boolean =>
  error instanceof ApiError &&
  error.body !== undefined &&
  error.status >= 400 &&
  error.status < 500 &&
  !isCode(error, "RATE_LIMITED") &&
  !isCode(error, "UNAUTHENTICATED");

type Ports = {
  randomId(): string;
  /** Wall-clock milliseconds. */
  now(): number;
};

/**
 * The last write of its kind. Whoever asks for the same again after its answer got lost wants it done
 * once: it keeps its idempotency key then, and the service, which knows the key, makes nothing twice.
 */
export class RepeatedWrite {
  /** How many have gone out. */
  private count = 0;
  /** With the time of the first loss: repeats don't prolong it. */
  private lost?: { request: string; key: string; at: number };

  constructor(
    private readonly ports: Ports,
    /** Later than this the same request is meant as a new one. */
    private readonly keptMs = Number.POSITIVE_INFINITY,
  ) {}

  /** Lets `call` ask for the key of its request once that goes out. */
  async send<Reply>(call: (keyFor: (request: string) => string) => Promise<Reply>): Promise<Reply> {
    let sent: { request: string; key: string; lostAt?: number; count: number } | undefined;
    try {
      return await call((request) => {
        const { lost, ports, keptMs } = this;
        const isRepeat = lost?.request === request && ports.now() - lost.at < keptMs;
        const key = isRepeat ? lost.key : ports.randomId();
        sent = { request, key, lostAt: isRepeat ? lost.at : undefined, count: this.another() };
        return key;
      });
    } catch (error) {
      if (sent?.count === this.count && !isRefusal(error)) {
        const { request, key, lostAt = this.ports.now() } = sent;
        this.lost = { request, key, at: lostAt };
      }
      throw error;
    }
  }

  /** Called as another write goes out, after which the same request means something new. */
  another(): number {
    this.lost = undefined;
    this.count += 1;
    return this.count;
  }
}
