import { StackActions, useRoute } from "@react-navigation/native";
import { Listeners } from "@/core/listeners";
import { useNavigation } from "./useNavigation";

/** What an action of `useOneAtATime` ends with when its screen goes. */
export const CLOSED = "closed";

/**
 * Hear of what ended only after the person had left its screen. The page that they came back to has
 * loaded too early for that.
 */
export const lateEnds = new Listeners<void>();

/**
 * Closes this screen, and says whether it was still there. For whatever closes after a wait: by then
 * the person may have left, and going back would take the page beneath, or one that lies above.
 */
export function useCloseScreen(): () => typeof CLOSED | false {
  const navigation = useNavigation();
  const { key } = useRoute();
  return () => {
    const stack = navigation.getState();
    if (!stack.routes.some((route) => route.key === key)) {
      lateEnds.call();
      return false;
    }
    // The first page of a stack can only go with the screen that holds the stack.
    if (stack.routes[0]?.key === key) navigation.goBack();
    else navigation.dispatch({ ...StackActions.pop(), source: key, target: stack.key });
    return CLOSED;
  };
}
