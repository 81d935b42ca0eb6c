import type { SessionEvent } from "@/core/contract/session";
import { AgentStatusValues, EventTypeValues } from "@/core/contract/values/events";
import { disorderedLog } from "./sessionLog";

/** A record whose `toString` is no function throws wherever it is turned into a text or a number. */
const WRONG_VALUES: readonly unknown[] = [
  null,
  7,
  [],
  [null, { toString: 1 }],
  {},
  { toString: 1 },
];

type Path = readonly string[];

/** A log in which one field of one event holds a wrong value. */
export type Damage = {
  /** Says which, for the message of a failed test. */
  name: string;
  log: readonly SessionEvent[];
  /** Where the event stands in each of the logs. */
  at: number;
  value: unknown;
  sound: readonly SessionEvent[];
  /** The same log without the field, and with nothing at all in the event. */
  withoutField: readonly SessionEvent[];
  withoutEvent: readonly SessionEvent[];
};

/** The path to every field of a value, at any depth; the entries of lists are fields, too. */
export function pathsOf(value: unknown): Path[] {
  if (typeof value !== "object" || value === null) return [];
  return Object.entries(value).flatMap(([field, inner]) => [
    [field],
    ...pathsOf(inner).map((path) => [field, ...path]),
  ]);
}

/** A copy with the value at the path; without anything there, if the value is undefined. */
function replaced(held: unknown, [field = "", ...rest]: Path, value: unknown): unknown {
  const entries = Object.entries(held as object)
    .map(([name, inner]) => {
      if (name !== field) return [name, inner];
      return [name, rest.length > 0 ? replaced(inner, rest, value) : value];
    })
    .filter(([, inner]) => inner !== undefined);
  return Array.isArray(held) ? entries.map(([, inner]) => inner) : Object.fromEntries(entries);
}

/** Raise these for a wider search. */
const SEEDS = 250;
const EVENTS = 24;
/** In how many events of a kind each field is damaged. */
const TIMES_EACH = 1;

export const SOUND_LOGS = Array.from({ length: SEEDS }, (_, at) =>
  disorderedLog({ seed: at + 1, events: EVENTS }),
);

/** The types of event, with each status as a kind of its own. */
export const EVENT_KINDS: readonly string[] = [
  ...EventTypeValues.filter((type) => type !== "status"),
  ...AgentStatusValues,
];

export const kindOf = ({ type, payload }: SessionEvent) =>
  type === "status" ? payload.status : type;

/** Seeded logs with each wrong value in each field that events of the kind have. */
export function* damagedLogs(kind: string): Iterable<Damage> {
  const times = new Map<string, number>();
  for (const [seed, sound] of SOUND_LOGS.entries()) {
    // From the middle on first, where an event has others on both sides.
    for (let step = 0; step < EVENTS; step++) {
      const at = (step + (EVENTS >> 1)) % EVENTS;
      const event = sound[at] as SessionEvent;
      if (kindOf(event) !== kind) continue;
      const withEvent = (other: unknown) => sound.with(at, other as SessionEvent);
      const withoutEvent = withEvent({ ...event, type: "", payload: {} });
      for (const path of pathsOf(event)) {
        const field = path.join(".");
        const before = times.get(field) ?? 0;
        if (before >= TIMES_EACH) continue;
        times.set(field, before + 1);
        const withoutField = withEvent(replaced(event, path, undefined));
        for (const value of WRONG_VALUES) {
          // Another number that points into the log isn't wrong, it says something else.
          if (typeof value === "number" && field.endsWith("seq")) continue;
          const name = `seed ${seed + 1}, event ${event.seq}: ${field} = ${JSON.stringify(value)}`;
          const log = withEvent(replaced(event, path, value));
          yield { name, log, at, value, sound, withoutField, withoutEvent };
        }
      }
    }
  }
}
