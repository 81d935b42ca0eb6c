import { StackActions } from "@react-navigation/native";
import type { RouteName, RouteParams } from "./routeNames";
import { useCloseScreen } from "./useCloseScreen";
import { useNavigation } from "./useNavigation";

/**
 * Closes this screen and opens another one. After a wait the person may have gone on to a further screen:
 * then this one only closes beneath it, and nothing opens if it has been closed already.
 */
export function useLeaveFor() {
  const navigation = useNavigation();
  const close = useCloseScreen();
  return <Name extends RouteName>(name: Name, params: RouteParams[Name]): void => {
    const isInFront = navigation.isFocused();
    if (close() && isInFront) navigation.dispatch(StackActions.push(name, params));
  };
}
