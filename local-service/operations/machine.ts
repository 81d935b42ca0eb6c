import type { Operations } from "./operation";

export const machineOperations: Operations = {
  "machine.ListMachines": ({ holdings }, account) => ({
    machines: holdings.of(account.user_id).machines,
  }),
};
