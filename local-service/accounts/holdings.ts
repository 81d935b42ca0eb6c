/** Records that screens read more of than the service does. */
type Named<Id extends string> = { [Field in Id]: string } & { [field: string]: unknown };

export type Schedule = Named<"task_id">;

export type ModelUse = {
  /** Milliseconds since the epoch. */
  at: number;
  model: string;
  input_tokens: number;
  output_tokens: number;
  cache_read_tokens?: number;
  cache_creation_tokens?: number;
};

/** Something that pays for the models of one vendor. */
export type ModelSource = {
  source: string;
  vendor: string;
  source_ref?: string;
  provider?: string;
  label?: string;
  plan_label?: string;
  account_hint?: string;
};

/** What a user has besides projects and sessions. */
export type Holdings = {
  schedules: readonly Schedule[];
  machines: readonly Named<"machine_id">[];
  /** Connected outside accounts, and the repositories, as "owner/name", that GitHub shows through one. */
  grants: readonly Named<"connector_ref">[];
  repos: readonly string[];
  /** The state of the paid plan. */
  plus: string;
  /** What is left of the plan's models. */
  quota: Readonly<Record<string, unknown>>;
  /** Subscriptions and keys of the user's own. */
  modelSources: readonly ModelSource[];
  workspaceSettings: Readonly<Record<string, unknown>>;
  /** How messages reach an agent that is at work: "queue" or "steer". */
  messageDelivery: string;
  usage: readonly ModelUse[];
  /** When commits were written, and which machines hold a copy, by project. */
  commits: Readonly<Record<string, readonly number[]>>;
  replicas: Readonly<Record<string, readonly string[]>>;
  /** By project and path: the attachment that holds a file's bytes. */
  files: Readonly<Record<string, Readonly<Record<string, string>>>>;
  lastChoice?: Readonly<Record<string, string | undefined>>;
};

const NOTHING: Holdings = {
  schedules: [],
  machines: [],
  grants: [],
  repos: [],
  plus: "none",
  quota: { enabled: false, state: "unavailable", status: "no_plan" },
  modelSources: [],
  workspaceSettings: {},
  messageDelivery: "queue",
  usage: [],
  commits: {},
  replicas: {},
  files: {},
};

export class HoldingsByUser {
  private readonly byId = new Map<string, Holdings>();

  of(userId: string): Holdings {
    return this.byId.get(userId) ?? NOTHING;
  }

  give(userId: string, holdings: Partial<Holdings>): void {
    this.byId.set(userId, { ...this.of(userId), ...holdings });
  }
}
