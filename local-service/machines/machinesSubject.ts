import type { Machine } from "@/core/contract/machine";
import { isoTime } from "../clock";
import { defineOperations } from "../operation";
import { requiredText } from "../params";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { seedBusyMachines } from "./busyMachines";
import { Machines } from "./machines";

const operations = defineOperations({
  "machine.GetMachine": ({ machines }, { user_id }, params) =>
    machines.of(user_id).get(requiredText(params, "machine_id")),

  "machine.ListMachines": ({ machines }, { user_id }) => ({ machines: machines.of(user_id).all }),

  "machine.RevokeMachine": ({ machines, clock }, { user_id }, params) => {
    const { machine_id } = machines.of(user_id).get(requiredText(params, "machine_id"));
    const revoked_at = isoTime(clock.wall());
    machines.of(user_id).change({ machine_id, status: "revoked", revoked_at });
  },
});

export const machinesSubject: Subject<{ machines: PerUser<Machines> }> = {
  create: ({ plan, clock }) => ({
    machines: new PerUser((userId) => new Machines(plan.of(userId), clock)),
  }),

  operations,

  seed: { busy: seedBusyMachines },

  troubles: {
    machine({ accounts, machines }, fields: Machine) {
      for (const { user_id } of accounts.all) machines.of(user_id).change(fields);
    },
  },
};
