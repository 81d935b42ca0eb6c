import type { Session } from "@/core/contract/session";

/** The assistant's own sessions are never listed. */
export function isVisible({ state, surface }: Session): boolean {
  return state !== "archived" && state !== "deleted" && surface !== "assistant";
}
