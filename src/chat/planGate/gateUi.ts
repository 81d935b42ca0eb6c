import type { PlanGateRow } from "@/timeline/rows/displayRow";

/** What the row of a message that the service holds for the plan needs of the chat around it. */
export type PlanGateEnv = {
  /** The user has no plan. */
  readonly hide: boolean;
  /** One of the user's own devices could run the message. */
  readonly canSwitch: boolean;
  onSwitch(clientMsgId: string): void;
};

export type GateUi = {
  lead?: "plus" | "unavailable";
  tail?: "done" | "provisioning" | "switch";
};

/** How a held message stands, and what is offered. */
export function gateUi(
  { done, card }: Pick<PlanGateRow, "done" | "card">,
  env: { hide: boolean; provisioning: boolean; canSwitch: boolean },
): GateUi {
  if (done) return { tail: "done" };
  if (card && env.provisioning) return { lead: "plus", tail: "provisioning" };
  if (!env.hide) return { lead: "plus" };
  return card && env.canSwitch ? { lead: "unavailable", tail: "switch" } : { lead: "unavailable" };
}
