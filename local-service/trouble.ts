import { type ErrorBody, type ErrorCode, ErrorCodeMeta } from "@/core/contract/errorCodes";
import type { Params } from "./params";

/** What goes wrong with the next calls of one operation. */
export type CallTrouble = {
  /** An operation id, a name such as "gateway.Rotate", or "*" for every operation of the service. */
  operation: string;
  /** Only calls that name this, such as a session's id: other places may call the same operation. */
  about?: string;
  /** How many calls; 1 if not given. */
  times?: number;
  /** So many calls go well before. */
  skip?: number;
  /** Answers with this status. Without `code` the body stays empty, as a proxy leaves it. */
  status?: number;
  /** Answers with an error body. */
  code?: string;
  message?: string;
  details?: Record<string, unknown>;
  /** Header "Retry-After", in seconds. */
  retryAfter?: number;
  /** Answers with a page of HTML, as a proxy or the login page of a network does. */
  page?: boolean;
  /** Breaks the connection off instead of answering. */
  cut?: boolean;
  /** The call takes effect first: only its reply is lost. */
  afterEffect?: boolean;
  /** Waits so long before the reply goes out. */
  delayMs?: number;
  /** Keeps the reply back until `release`. */
  hold?: boolean;
};

export type Failure = {
  status: number;
  /** The gateway has codes of its own. */
  body?: Omit<ErrorBody, "code"> & { code: string };
  retryAfter?: number;
  page: boolean;
  cut: boolean;
  afterEffect: boolean;
};

/** What goes wrong with the next live events of a session's log on the socket; HTTP still has them. */
export type EventTrouble = {
  action: "omit" | "repeat" | "late";
  /** Any number, if not given. */
  seq?: number;
  times?: number;
};

/** Switches for tests and demos. */
export class Trouble {
  private calls: CallTrouble[] = [];
  private events: EventTrouble[] = [];
  private held: (() => void)[] = [];

  /** The next calls of an operation fail, wait or both. Troubles of one operation come one after another. */
  call(trouble: CallTrouble): void {
    this.calls.push({ times: 1, ...trouble });
  }

  event(trouble: EventTrouble): void {
    this.events.push({ times: 1, ...trouble });
  }

  /** How many replies are held back. */
  get holding(): number {
    return this.held.length;
  }

  /** Lets go of every reply that is held back. */
  release(): void {
    const held = this.held;
    this.held = [];
    for (const go of held) go();
  }

  clear(): void {
    this.calls = [];
    this.events = [];
    this.release();
  }

  /** The trouble that meets a call which arrives now. */
  takeCall(operation: string, params: Params = {}): CallTrouble | undefined {
    const wide = !/^(gateway|storage|site)\./.test(operation);
    const fits = (t: CallTrouble) =>
      (t.operation === operation || (wide && t.operation === "*")) &&
      (t.about === undefined || Object.values(params).includes(t.about));
    const next = this.calls.find(fits);
    if (next?.skip) {
      next.skip -= 1;
      return undefined;
    }
    return take(this.calls, fits);
  }

  takeEvent(seq: number): EventTrouble["action"] | undefined {
    return take(this.events, (t) => (t.seq ?? seq) === seq)?.action;
  }

  waitForRelease(): Promise<void> {
    return new Promise((resolve) => this.held.push(resolve));
  }
}

function take<T extends { times?: number }>(list: T[], fits: (trouble: T) => boolean) {
  const index = list.findIndex(fits);
  const trouble = list[index];
  if (!trouble) return undefined;
  trouble.times = (trouble.times ?? 1) - 1;
  if (trouble.times <= 0) list.splice(index, 1);
  return trouble;
}

export function failureOf(trouble: CallTrouble | undefined): Failure | undefined {
  if (!trouble || !(trouble.status || trouble.code || trouble.cut)) return undefined;
  const code = trouble.code as ErrorCode | undefined;
  const meta =
    code !== undefined && Object.hasOwn(ErrorCodeMeta, code) ? ErrorCodeMeta[code] : undefined;
  const failure: Failure = {
    status: trouble.status ?? meta?.http ?? 500,
    page: trouble.page ?? false,
    cut: trouble.cut ?? false,
    afterEffect: trouble.afterEffect ?? false,
  };
  if (trouble.retryAfter !== undefined) failure.retryAfter = trouble.retryAfter;
  if (code !== undefined) {
    failure.body = { code, message: trouble.message ?? meta?.hint ?? "" };
    if (trouble.details) failure.body.details = trouble.details;
  }
  return failure;
}
