/*
 * Answers from the caller's own holdings alone, so a machine of another user is refused with
 * NOT_FOUND, exactly as one that doesn't exist.
 */
import { requiredText } from "../params";
import { ServiceError } from "../serviceError";
import type { Operations } from "./operation";

export const machineOperations: Operations = {
  "machine.GetMachine": ({ holdings }, account, params) => {
    const id = requiredText(params, "machine_id");
    const machine = holdings.of(account.user_id).machines.find((one) => one.machine_id === id);
    if (!machine) throw new ServiceError("NOT_FOUND");
    return machine;
  },

  "machine.ListMachines": ({ holdings }, account) => ({
    machines: holdings.of(account.user_id).machines,
  }),
};
