import { defineOperations } from "../operation";
import { optionalText, requiredText } from "../params";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { SyncDevices } from "./devices";

const operations = defineOperations({
  "sync.ListDevices": ({ syncDevices }, { user_id }) => ({ devices: syncDevices.of(user_id).all }),

  "sync.RegisterDevice": ({ syncDevices }, { user_id }, params) => {
    const version = optionalText(params, "client_version");
    return syncDevices.of(user_id).register({
      client_device_id: requiredText(params, "client_device_id"),
      name: requiredText(params, "name"),
      platform: requiredText(params, "platform"),
      ...(version === undefined ? {} : { client_version: version }),
    });
  },
});

export const syncSubject: Subject<{ syncDevices: PerUser<SyncDevices> }> = {
  create: ({ random }) => ({ syncDevices: new PerUser(() => new SyncDevices(random)) }),

  operations,
};
