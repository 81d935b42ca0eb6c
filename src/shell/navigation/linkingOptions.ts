import {
  getActionFromState,
  getStateFromPath,
  type LinkingOptions,
} from "@react-navigation/native";
import { focusedRoute } from "@/common/navigation/navigationState";
import type { RouteParams, RouteRecord } from "@/common/navigation/routeNames";
import { config } from "@/config/config";
import { closedUp, HIDDEN } from "@/core/invisible";
import { systemLinks } from "@/services/platform/device/linkSource";
import { addressOf } from "./addressOf";
import { createLinking, popToExistingHome } from "./linking";

/** React Navigation's `linking`: a phone's links and a browser's addresses both pass through it. */
export function linkingOptions(routes: readonly RouteRecord[]) {
  const linking = createLinking(routes, systemLinks, config.startRoute);
  const { screens } = linking.config;
  const stacks = new Set<string>(
    routes.filter(({ path }) => typeof path === "object").map(({ name }) => name),
  );
  return {
    ...linking,
    getStateFromPath(path, options) {
      // The path goes back into the browser's history, which takes "//new" for a host and throws.
      const state = getStateFromPath(path.replace(/^\/+/, "/"), options);
      // The query lands on this route alone.
      const route = focusedRoute(state);
      if (route?.params) {
        // A stack would read `screen`, `params` and `state` as orders to navigate.
        route.params = stacks.has(route.name) ? undefined : textParams(route.params);
      }
      return state;
    },
    getPathFromState: (state) => addressOf(state, screens),
    getActionFromState: (...args) => popToExistingHome(getActionFromState(...args), "Home"),
  } satisfies LinkingOptions<RouteParams>;
}

/**
 * Anybody can write a link, and screens count on texts. Of a repeated name the first text holds; a
 * name without one is absent. So is a name such as `valueOf`, which React Navigation would call.
 */
function textParams(params: object): Record<string, string> {
  const texts: Record<string, string> = {};
  for (const [name, value] of Object.entries(params)) {
    const text = [value].flat().find((each) => typeof each === "string");
    if (text !== undefined && !(name in Object.prototype)) texts[name] = plain(text);
  }
  return texts;
}

/** A message that a link prepares, without what could hide from its sender what it orders. */
const plain = (text: string) =>
  closedUp(text.replace(/\r\n?|[\u2028\u2029]/g, "\n").replace(HIDDEN, ""), "\n\n");
