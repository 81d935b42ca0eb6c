import { type Entries, entry, type Open } from "./entry";
import type { MessageDelivery } from "./session";
import type { ConfigScopeValues } from "./values/account";

/** The settings of a user, a workspace or a project. */
export type ScopeConfig = { default_message_delivery?: MessageDelivery };

export const configCalls = {
  "config.GetConfig": entry<{
    params: { scope: Open<typeof ConfigScopeValues>; scope_id: string };
    reply: ScopeConfig;
  }>(),
} satisfies Entries;
