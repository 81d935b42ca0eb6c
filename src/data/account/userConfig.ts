import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import { isNotFound } from "@/core/api/errors";
import { withoutNulls } from "@/core/api/readReply";
import type { ConfigFields, ScopeConfig } from "@/core/contract/config";
import type { Delivery } from "@/core/contract/values/events";
import { signedInService } from "@/services/services";
import { type Account, userAccount } from "./account";

/** Stands for the record of a user who has none yet; the first write creates it. */
const NO_RECORD: ScopeConfig = { version: 0 };

/** What writes a record back with these fields changed and all others as they were. */
export function putConfigBody(userId: string, record: ScopeConfig, fields: ConfigFields) {
  const { version, updated_at: _, ...kept } = record;
  return { ...kept, ...fields, scope: "user", scope_id: userId, expected_version: version };
}

/**
 * The settings that the service keeps for the user, held once for every screen. Other clients write
 * the same record, and a write replaces it whole.
 */
export class UserConfig {
  readonly store = createStore<{ record?: ScopeConfig }>(() => ({}));
  /** The record with its nulls: a write gives back as it came what it doesn't change. */
  private asItCame = NO_RECORD;

  constructor(
    private readonly api: ApiClient,
    private readonly account: Account,
  ) {}

  read = async (): Promise<ScopeConfig> => {
    const record = await this.api
      .call("config.GetConfig", await this.scope())
      .catch((error: unknown) => {
        if (isNotFound(error)) return NO_RECORD;
        throw error;
      });
    return this.hold(record);
  };

  /**
   * Changes these fields and no other, also none that this client doesn't know. It fails with
   * "CONFLICT" when another client wrote in the same moment, and nothing is changed then. With the
   * record that the user has `seen` it also fails when anything was written since.
   */
  change = async (fields: ConfigFields, seen?: ScopeConfig): Promise<void> => {
    const { version } = seen ?? (await this.read());
    const { scope_id } = await this.scope();
    const body = putConfigBody(scope_id, { ...this.asItCame, version }, fields);
    const saved = await this.api.call("config.PutConfig", body);
    const { expected_version: _, ...written } = body;
    this.hold({ ...written, ...saved });
  };

  private async scope() {
    return { scope: "user", scope_id: (await this.account.me()).user_id };
  }

  /** Gives the record as views read it. A reply that was overtaken by a newer one changes nothing. */
  private hold(reply: ScopeConfig): ScopeConfig {
    const record = withoutNulls(reply);
    const held = this.store.getState().record?.version ?? 0;
    if ((record.version ?? held) >= held) {
      this.asItCame = reply;
      this.store.setState({ record });
    }
    return record;
  }
}

/** One for each signed-in user. */
export const userConfig = signedInService({
  create: ({ api, scope }) => new UserConfig(api, scope.get(userAccount)),
});

/** How the user wants messages to reach an agent that is at work. */
export const defaultDelivery = (config: ScopeConfig | undefined): Delivery =>
  config?.default_message_delivery === "steer" ? "steer" : "queue";
