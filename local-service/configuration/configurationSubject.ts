import type { MessageDelivery } from "@/core/contract/session";
import { defineOperations } from "../operation";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";

class Configuration {
  /** How messages reach an agent that is at work. */
  messageDelivery: MessageDelivery = "queue";
}

const operations = defineOperations({
  "config.GetConfig": ({ configuration }, { user_id }, params) => {
    const isOwn = params.scope === "user" && params.scope_id === user_id;
    if (!isOwn) throw new ServiceError("NOT_FOUND");
    return { default_message_delivery: configuration.of(user_id).messageDelivery };
  },
});

export const configurationSubject: Subject<{ configuration: PerUser<Configuration> }> = {
  create: () => ({ configuration: new PerUser(() => new Configuration()) }),

  operations,

  troubles: {
    messageDelivery({ accounts, configuration }, delivery: MessageDelivery) {
      for (const { user_id } of accounts.all) configuration.of(user_id).messageDelivery = delivery;
    },
  },
};
