import { defineOperations } from "../operation";
import { requiredText } from "../params";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { seedBusyMachines } from "./busyMachines";
import { type Machine, Machines } from "./machines";

const operations = defineOperations({
  "machine.GetMachine": ({ machines }, { user_id }, params) =>
    machines.of(user_id).get(requiredText(params, "machine_id")),

  "machine.ListMachines": ({ machines }, { user_id }) => ({ machines: machines.of(user_id).all }),
});

export const machinesSubject: Subject<{ machines: PerUser<Machines> }> = {
  create: () => ({ machines: new PerUser(() => new Machines()) }),

  operations,

  seed: { busy: seedBusyMachines },

  troubles: {
    machine({ accounts, machines }, changed: Partial<Machine>) {
      for (const machine of accounts.all.flatMap(({ user_id }) => machines.of(user_id).all)) {
        if (machine.machine_id === changed.machine_id) Object.assign(machine, changed);
      }
    },
  },
};
