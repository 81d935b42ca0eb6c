import { secret } from "../accounts/tokens";
import { MINUTE, type ServiceClock } from "../clock";

const ATTEMPT_MS = 10 * MINUTE;
const TOKEN_MS = 5 * MINUTE;

/** Somebody is about to allow a connection on the authorisation page. */
export type ConnectAttempt = {
  userId: string;
  provider: string;
  tier?: string;
  /** What stands before "/oauth/…" in the address that leads back, fixed from the start. */
  returnTo: string;
};

/** Attempts by their id, and the tokens that complete one. Each is good once, and for a while. */
export class ConnectAttempts {
  readonly open: Expiring<ConnectAttempt>;
  readonly finished: Expiring<ConnectAttempt>;
  /** What goes wrong with the next way back: a reason to give, or one of these two. */
  nextReturn?: "twice" | "omitted" | (string & {});

  constructor(clock: ServiceClock) {
    this.open = new Expiring("cnt", ATTEMPT_MS, clock);
    this.finished = new Expiring("fin", TOKEN_MS, clock);
  }
}

/** Things under ids that can't be guessed. */
class Expiring<Thing> {
  private readonly held = new Map<string, { thing: Thing; expiresAt: number }>();

  constructor(
    private readonly prefix: string,
    public lifetimeMs: number,
    private readonly clock: ServiceClock,
  ) {}

  add(thing: Thing): { id: string; expiresAt: number } {
    const id = secret(this.prefix);
    const expiresAt = this.clock.wall() + this.lifetimeMs;
    this.held.set(id, { thing, expiresAt });
    return { id, expiresAt };
  }

  find(id: string): Thing | undefined {
    const entry = this.held.get(id);
    return entry && entry.expiresAt > this.clock.wall() ? entry.thing : undefined;
  }

  /** The same, and for the last time. */
  take(id: string): Thing | undefined {
    const thing = this.find(id);
    this.held.delete(id);
    return thing;
  }
}
