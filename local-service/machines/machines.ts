import type { Machine } from "@/core/contract/machine";
import { ServiceError } from "../serviceError";

/** One user's machines, revoked ones too. */
export class Machines {
  all: readonly Machine[] = [];

  add(...machines: Machine[]): void {
    this.all = [...this.all, ...machines];
  }

  get(id: string): Machine {
    const machine = this.all.find(({ machine_id }) => machine_id === id);
    if (!machine) throw new ServiceError("NOT_FOUND");
    return machine;
  }

  /** Sets these fields of the machine with this id, if the user has it. */
  change(fields: Machine): void {
    this.all = this.all.map((machine) =>
      machine.machine_id === fields.machine_id ? { ...machine, ...fields } : machine,
    );
  }

  /** Refuses a machine that can't take a session now. */
  checkReady(id: string): void {
    const { status, exec_enabled } = this.get(id);
    if (status === "revoked") throw new ServiceError("NOT_FOUND");
    if (status !== "online" || !exec_enabled) throw new ServiceError("CONFLICT");
  }
}
