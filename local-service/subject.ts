import type { Router } from "express";
import type { LocalService } from "./localService";
import type { Operations } from "./operation";
import type { ScenarioName } from "./scenarios";
import type { SiteName } from "./sites/sites";

/** One subject of the service, such as machines or schedules. `State` is what it adds to `LocalService`. */
export type Subject<State extends object = object> = {
  /** Of the other subjects' state, only that of those listed before this one exists yet. */
  create(service: LocalService): State;
  operations?: Operations;
  /** Its share of each scenario. Runs once every subject has been created. */
  seed?: { readonly [Name in ScenarioName]?: (service: LocalService) => void };
  /** Runs once every subject has been seeded: the place to begin listening or to set timers. */
  start?(service: LocalService): void;
  troubles?: TroubleSwitches;
  /** Pages and calls that aren't operations of the catalogue. They parse their own bodies. */
  routes?(service: LocalService, site: SiteName): Router;
};

/** By their name in the body of `POST /local/trouble`. Each declares the value that it takes. */
export type TroubleSwitches = Readonly<
  Record<string, (service: LocalService, wanted: never) => void>
>;

/** Joins tables of several subjects. A name that two of them claim would silently lose one entry. */
export function joinTables<Entry>(
  tables: readonly (Readonly<Record<string, Entry>> | undefined)[],
): ReadonlyMap<string, Entry> {
  const joined = new Map<string, Entry>();
  for (const [name, entry] of tables.flatMap((table) => Object.entries(table ?? {}))) {
    if (joined.has(name)) throw new Error(`"${name}" is defined twice`);
    joined.set(name, entry);
  }
  return joined;
}
