import type { PlanGateRow } from "@/timeline/rows/displayRow";

/**
 * What the row of a held message needs from the chat. The service holds a message until the user's
 * plan allows it to run.
 */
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

/** The state that a held message's row shows, and the action that it offers. */
export function gateUi(
  { done, card }: Pick<PlanGateRow, "done" | "card">,
  env: { hide: boolean; provisioning: boolean; canSwitch: boolean },
): GateUi {
  if (done) return { tail: "done" };
  if (card && env.provisioning) return { lead: "plus", tail: "provisioning" };
  if (!env.hide) return { lead: "plus" };
  return card && env.canSwitch ? { lead: "unavailable", tail: "switch" } : { lead: "unavailable" };
}
