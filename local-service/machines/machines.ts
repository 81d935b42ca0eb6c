import type { ExecRecord, Machine, MachinePolicy } from "@/core/contract/machine";
import { isoTime, type ServiceClock } from "../clock";
import type { Pair } from "../language";
import type { Plan } from "../plan/plan";
import { ServiceError } from "../serviceError";

/** The service names it in the reader's language. */
export const CLOUD_NAME: Pair = { zh: "云主机", en: "Cloud computer" };

const CLOUD: Machine = {
  machine_id: "mch_cloud",
  device_id: "dev_cloud",
  name: CLOUD_NAME.en,
  kind: "cloud_vm",
  capabilities: ["exec", "sync"],
  exec_enabled: true,
  platform: "linux",
  client_version: "2.8.1",
};

/** One user's machines, revoked ones too. */
export class Machines {
  private own: readonly Machine[] = [];
  private cloud: Machine = CLOUD;
  /** What differs from the rule, by the machine's id. */
  readonly policies = new Map<string, MachinePolicy>();
  /** What was done there outside the sessions that the service knows. */
  readonly records = new Map<string, readonly ExecRecord[]>();

  constructor(
    private readonly plan: Plan,
    private readonly clock: ServiceClock,
  ) {}

  /** The cloud computer comes and goes with the plan. */
  get all(): readonly Machine[] {
    const { environment, state } = this.plan;
    if (!environment || state === "pending") return this.own;
    const status = environment.state === "running" ? "online" : "offline";
    const last_seen_at = isoTime(this.clock.wall());
    return [...this.own, { status, last_seen_at, ...this.cloud }];
  }

  add(...machines: Machine[]): void {
    this.own = [...this.own, ...machines];
  }

  get(id: string): Machine {
    const machine = this.all.find(({ machine_id }) => machine_id === id);
    if (!machine) throw new ServiceError("NOT_FOUND");
    return machine;
  }

  policyOf(id: string): MachinePolicy {
    const { exec_enabled = true, kind } = this.get(id);
    const exec_scope = kind === "cloud_vm" ? "global" : "project";
    return { exec_enabled, exec_scope, ...this.policies.get(id) };
  }

  /** Sets these fields of the machine with this id, if the user has it. */
  change(fields: Machine): void {
    const changed = (machine: Machine) =>
      machine.machine_id === fields.machine_id ? { ...machine, ...fields } : machine;
    this.own = this.own.map(changed);
    this.cloud = changed(this.cloud);
  }

  /** Refuses a machine that can't take a session now. */
  checkReady(id: string): void {
    const { status, exec_enabled = true } = this.get(id);
    if (status === "revoked") throw new ServiceError("NOT_FOUND");
    if (status !== "online" || !exec_enabled) throw new ServiceError("CONFLICT");
  }
}
