import { ServiceError } from "../serviceError";

export type Machine = { machine_id: string; [field: string]: unknown };

/** One user's machines, revoked ones too. */
export class Machines {
  readonly all: Machine[] = [];

  add(...machines: Machine[]): void {
    this.all.push(...machines);
  }

  get(id: string): Machine {
    const machine = this.all.find(({ machine_id }) => machine_id === id);
    if (!machine) throw new ServiceError("NOT_FOUND");
    return machine;
  }

  /** Refuses a machine that can't take a session now. */
  checkReady(id: string): void {
    const { status, exec_enabled } = this.get(id);
    if (status === "revoked") throw new ServiceError("NOT_FOUND");
    if (status !== "online" || !exec_enabled) throw new ServiceError("CONFLICT");
  }
}
