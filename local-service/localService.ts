import type { ServiceClock } from "./clock";
import type { Idempotency } from "./http/idempotency";
import type { Random } from "./random";
import type { Subject } from "./subject";
import type { subjects } from "./subjects";
import type { Trouble } from "./trouble";

/** What is there before the first subject is created. */
export type Foundation = {
  clock: ServiceClock;
  random: Random;
  /** How long work takes: 1 is a human pace, 0 as fast as timers go. */
  pace: number;
  log: (line: string) => void;
  trouble: Trouble;
  idempotency: Idempotency;
};

type StateOf<List> = List extends readonly [Subject<infer State>, ...infer Rest]
  ? State & StateOf<Rest>
  : unknown;

/** The cloud service in small. It needs no port: `http/app.ts` answers calls, `Hub.open` a socket. */
export type LocalService = Foundation & StateOf<typeof subjects>;
