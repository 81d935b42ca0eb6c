import { StackActions, useRoute } from "@react-navigation/native";
import type { RouteName, RouteParams } from "./routeNames";
import { useNavigation } from "./useNavigation";

/**
 * Puts another page in this screen's place, in whichever stack that stands and whatever lies above it
 * by then. Nothing happens once the screen has gone.
 */
export function useReplaceScreen() {
  const navigation = useNavigation();
  const { key } = useRoute();
  return <Name extends RouteName>(name: Name, params: RouteParams[Name]): void => {
    const stack = navigation.getState();
    if (!stack.routes.some((route) => route.key === key)) return;
    navigation.dispatch({
      ...StackActions.replace(name, params),
      source: key,
      target: stack.key,
    });
  };
}
