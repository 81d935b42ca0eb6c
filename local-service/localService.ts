import type { Accounts } from "./accounts/accounts";
import type { Gateway } from "./accounts/gateway";
import type { HoldingsByUser } from "./accounts/holdings";
import type { ServiceTokens } from "./accounts/tokens";
import type { Agent } from "./agent/agent";
import type { Attachments } from "./attachments/attachments";
import type { ServiceClock } from "./clock";
import type { Idempotency } from "./http/idempotency";
import type { SiteName, SiteSettings } from "./http/sites";
import type { Notifications } from "./notifications";
import type { Projects } from "./projects";
import type { Random } from "./random";
import type { Hub } from "./realtime/hub";
import type { Sessions } from "./sessions/sessions";
import type { Trouble } from "./trouble";

/** The cloud service in small. It needs no port: see `http/app.ts` and `Hub.open` for its two doors. */
export type LocalService = {
  clock: ServiceClock;
  random: Random;
  log: (line: string) => void;
  accounts: Accounts;
  tokens: ServiceTokens;
  gateway: Gateway;
  projects: Projects;
  holdings: HoldingsByUser;
  sessions: Sessions;
  attachments: Attachments;
  agent: Agent;
  hub: Hub;
  notifications: Notifications;
  trouble: Trouble;
  idempotency: Idempotency;
  sites: Record<SiteName, SiteSettings>;
};
