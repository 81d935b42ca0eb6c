import { Accounts } from "./accounts/accounts";
import { Gateway } from "./accounts/gateway";
import { HoldingsByUser } from "./accounts/holdings";
import { ServiceTokens } from "./accounts/tokens";
import { Agent } from "./agent/agent";
import { Attachments } from "./attachments/attachments";
import { samples } from "./attachments/samples";
import { type ServiceClock, systemClock } from "./clock";
import { Idempotency } from "./http/idempotency";
import { siteSettings } from "./http/sites";
import type { LocalService } from "./localService";
import { Notifications } from "./notifications";
import { Projects } from "./projects";
import { createRandom } from "./random";
import { Hub } from "./realtime/hub";
import { type ScenarioName, scenarios } from "./scenarios/scenarios";
import { Sessions } from "./sessions/sessions";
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
  const random = createRandom(seed);
  const trouble = new Trouble();
  const { people, fill } = scenarios[scenario];
  const accounts = new Accounts(people);
  const tokens = new ServiceTokens(clock);
  const sessions = new Sessions(clock);
  const hub = new Hub(clock, sessions, tokens, trouble);
  const service: LocalService = {
    clock,
    random,
    log,
    accounts,
    tokens,
    gateway: new Gateway(clock, accounts, tokens),
    projects: new Projects(),
    holdings: new HoldingsByUser(),
    sessions,
    attachments: new Attachments(random, samples),
    agent: new Agent(clock, random, sessions, pace),
    hub,
    notifications: new Notifications(sessions, hub),
    trouble,
    idempotency: new Idempotency(),
    sites: { primary: siteSettings(), fallback: siteSettings() },
  };
  const [owner] = people;
  if (owner) fill(service, owner);
  service.notifications.follow(people.map((person) => person.user_id));
  return service;
}
