import { ownValue } from "@/core/ownValue";

/** The user's plan as the screens tell it apart. */
export type PlusUi = "none" | "provisioning" | "active";

const PLUS_UI: Readonly<Record<string, PlusUi>> = {
  none: "none",
  expired: "none",
  pending: "provisioning",
  active: "active",
  past_due: "active",
  canceled_pending: "active",
};

/** From the state that "billing.GetSubscription" reports; nothing while that isn't known. */
export function plusUiOf(state: string | undefined): PlusUi | undefined {
  return state === undefined ? undefined : ownValue(PLUS_UI, state);
}
