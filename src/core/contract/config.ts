import type { Effort, Harness } from "./catalog";
import { type Entries, entry, keepsNulls, type Open, repeatable } from "./entry";
import type { MessageDelivery } from "./session";
import type { ConfigScopeValues } from "./values/account";

type Scope = { scope: Open<typeof ConfigScopeValues>; scope_id: string };

/** What can be set for a user, a workspace or a project. A newer service may hold more fields. */
export type ConfigFields = {
  instructions?: string;
  harness?: Harness;
  default_model?: string;
  reasoning_effort?: Effort;
  default_permission_mode?: string;
  default_message_delivery?: MessageDelivery;
  byok_fallback_to_platform?: boolean;
  fallback_to_managed?: boolean;
};

export type ScopeConfig = ConfigFields &
  Partial<Scope> & {
    /** Rises with each write. */
    version?: number;
    updated_at?: string;
  };

export const configCalls = {
  "config.GetConfig": keepsNulls(entry<{ params: Scope; reply: ScopeConfig }>()),
  "config.PutConfig": keepsNulls(
    repeatable<{
      /** Replaces the record, so a field that is left out is gone. Another version in place gives "CONFLICT". */
      params: Scope & ConfigFields & { expected_version?: number };
      reply: ScopeConfig;
    }>(),
  ),
} satisfies Entries;
