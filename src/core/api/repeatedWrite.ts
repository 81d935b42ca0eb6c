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

/** `lostAt` is there once an answer to it got lost. */
type SentWrite = { readonly request: string; readonly key: string; lostAt?: number };

export type RepeatedWritePorts = {
  randomId(): string;
  /** Wall-clock milliseconds. */
  now(): number;
};

/**
 * The last write of its kind. Whoever asks for the same again after its answer got lost wants it done
 * once: it keeps its idempotency key then, and the service, which knows the key, makes nothing twice.
 */
export class RepeatedWrite {
  private last?: SentWrite;

  constructor(
    private readonly ports: RepeatedWritePorts,
    /** So long after the first loss the same request is meant as a new one. */
    private readonly keptMs = Number.POSITIVE_INFINITY,
  ) {}

  /** Lets `call` ask for the key of its request once that goes out. */
  async send<Reply>(call: (keyFor: (request: string) => string) => Promise<Reply>): Promise<Reply> {
    let sent: SentWrite | undefined;
    const settle = () => {
      if (this.last === sent) this.last = undefined;
    };
    try {
      const reply = await call((request) => {
        sent = this.lostWrite(request) ?? { request, key: this.ports.randomId() };
        this.last = sent;
        return sent.key;
      });
      settle();
      return reply;
    } catch (error) {
      if (isRefusal(error)) settle();
      else if (sent) sent.lostAt ??= this.ports.now();
      throw error;
    }
  }

  /** Called as another write goes out, after which the same request means something new. */
  another(): void {
    this.last = undefined;
  }

  /** The last write, if it was this request and its answer got lost: it may have taken effect. */
  lostWrite(request: string): SentWrite | undefined {
    const { last, ports, keptMs } = this;
    if (last?.request !== request || last.lostAt === undefined) return undefined;
    return ports.now() - last.lostAt < keptMs ? last : undefined;
  }
}
