import { type ServiceClock, systemClock } from "./clock";
import { Idempotency } from "./http/idempotency";
import type { Foundation, LocalService } from "./localService";
import { createRandom } from "./random";
import type { ScenarioName } from "./scenarios";
import { subjects } from "./subjects";
import { Trouble } from "./trouble";

export type LocalServiceOptions = {
  clock?: ServiceClock;
  /** What accounts and sessions there are at the start. */
  scenario?: ScenarioName;
  /** How long the agent takes: 1 is a human pace, 0 as fast as timers go. */
  pace?: number;
  /** Repeats the ids of a run. */
  seed?: number;
  /** Takes one line for whoever runs the service. */
  log?: (line: string) => void;
};

export function createLocalService(options: LocalServiceOptions = {}): LocalService {
  const { clock = systemClock, scenario = "empty", pace = 0, seed = 1, log = () => {} } = options;
  const foundation: Foundation = {
    clock,
    random: createRandom(seed),
    pace,
    log,
    trouble: new Trouble(),
    idempotency: new Idempotency(),
  };
  // The first loop makes the cast true.
  const service = foundation as LocalService;
  for (const subject of subjects) Object.assign(service, subject.create(service));
  for (const subject of subjects) subject.seed?.[scenario]?.(service);
  for (const subject of subjects) subject.start?.(service);
  return service;
}
