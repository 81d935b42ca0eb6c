import type { RouteName } from "@/common/navigation/routeNames";
import { textKey } from "@/i18n/textKey";
import { boughtInStore, type PlusView } from "./plusView";

/*
 * What the plan lets each page show. `state` is absent while the plan loads.
 */

type State = PlusView["state"] | undefined;

/** Where the link to the plan leads. */
export function plusFlowGate(
  state: State,
  loadFailed: boolean,
): "ready" | "manage" | "close" | "wait" {
  if (state === undefined) return loadFailed ? "close" : "wait";
  if (state === "none") return "close";
  return state === "provisioning" || state === "failed" ? "ready" : "manage";
}

/** What opens for somebody who asks after their plan. Why a setup failed stands on its own page. */
export const planPage = (state: State) => (state === "failed" ? "PlusReady" : "PlusManage");

/** What the account page's row about the plan does; without it there is no row. */
export const accountPlusRow = (state: State): "manage" | undefined =>
  state === undefined || state === "none" ? undefined : "manage";

/** The cloud computer is no device of somebody without the plan. */
export const cloudRowHidden = (state: State): boolean => state === "none";

export const modelsPlusGroupHidden = (planOn: boolean): boolean => !planOn;

/** Which of the two notices below answers somebody who wants to change the subscription. */
export const manageRoute = (paymentChannel: string | undefined): "store" | "notice" =>
  boughtInStore(paymentChannel) ? "store" : "notice";

/** For `t`. */
export const MANAGE_ELSEWHERE = {
  title: textKey("Manage subscription"),
  message: textKey("Manage your subscription on the device where you subscribed to Plus."),
};

/** For a plan that a phone's store sold. */
export const MANAGE_IN_STORE = {
  title: MANAGE_ELSEWHERE.title,
  message: textKey("Manage this subscription on your computer or on the web"),
};

/** The screens that somebody passes on the way to the plan. */
const PLUS_FLOW_ROUTES: readonly string[] = ["PlusEntry", "PlusReady"] satisfies RouteName[];

/** How many of them lie on top of the root stack, whose route names are given from the bottom up. */
export function plusFlowDepth(routes: readonly string[]): number {
  const below = routes.findLastIndex((name) => !PLUS_FLOW_ROUTES.includes(name));
  return routes.length - 1 - below;
}
