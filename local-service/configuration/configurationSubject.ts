/*
 * Serves each user's settings from a Configuration of their own. Both operations first check that
 * the scope is the caller's, then read the record or replace it whole. The troubles change
 * settings behind a client's back, at once or just before its next write.
 */
import type { ConfigFields, ScopeConfig } from "@/core/contract/config";
import type { MessageDelivery } from "@/core/contract/session";
import { mara } from "../accounts/people";
import { defineOperations } from "../operation";
import { type Params, wholeNumber } from "../params";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { Configuration } from "./configuration";

const operations = defineOperations({
  "config.GetConfig": ({ configuration }, { user_id }, params) => {
    checkOwn(params, user_id);
    const { record } = configuration.of(user_id);
    // Until a first write there is no record, and reading fails.
    if (!record) throw new ServiceError("NOT_FOUND");
    return record;
  },

  "config.PutConfig": ({ configuration }, { user_id }, params) => {
    checkOwn(params, user_id);
    // The expected version is taken out so that it isn't stored as a setting. A version of 0
    // passes only while there is no record, since write counts a missing one as 0.
    const { expected_version, ...fields } = params;
    const expected =
      expected_version === undefined ? undefined : wholeNumber(params, "expected_version", 0);
    return configuration.of(user_id).write(fields as ScopeConfig, expected);
  },
});

/** Only the user's own settings are built. */
function checkOwn({ scope, scope_id }: Params<"scope" | "scope_id">, userId: string): void {
  if (scope !== "user" || scope_id !== userId) throw new ServiceError("NOT_FOUND");
}

export const configurationSubject: Subject<{ configuration: PerUser<Configuration> }> = {
  create: ({ clock }) => ({
    configuration: new PerUser((userId) => new Configuration(clock, userId)),
  }),

  operations,

  seed: {
    busy({ configuration }) {
      configuration.of(mara.user_id).change({
        instructions: "Answer briefly, and name the files that you changed.",
      });
    },
  },

  troubles: {
    messageDelivery({ accounts, configuration }, delivery: MessageDelivery) {
      for (const { user_id } of accounts.all) {
        configuration.of(user_id).change({ default_message_delivery: delivery });
      }
    },
    configChangedElsewhere({ accounts, configuration }, fields: ConfigFields) {
      // This waits for the user's next write. If a client expects version 3, the waiting change
      // makes it 4 and the write ends in CONFLICT; trying again with 4 succeeds.
      for (const { user_id } of accounts.all) configuration.of(user_id).changedElsewhere = fields;
    },
  },
};
