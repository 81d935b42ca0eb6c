import { StackActions, useIsFocused, usePreventRemove } from "@react-navigation/native";
import { useRef } from "react";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useScreenBack } from "@/design";
import { plusFlowDepth } from "./plusGate";

/**
 * Closes the page together with whatever led to it, and opens the chat whose task waits for the plan,
 * or else the page that is named. Going back does the same.
 */
export function useLeavePlusFlow(sessionId: string | undefined) {
  const navigation = useNavigation();
  const focused = useIsFocused();
  const closing = useRef(false);

  function leave(next?: "NewSession") {
    const depth = plusFlowDepth(navigation.getState().routes.map(({ name }) => name));
    if (closing.current || depth === 0) return;
    closing.current = true;
    navigation.dispatch(StackActions.pop(depth));
    if (next) navigation.navigate(next);
    // The chat may lie further down, and is to stand in the stack once.
    else if (sessionId) navigation.navigate("Chat", { sessionId }, { pop: true });
  }

  usePreventRemove(true, ({ data }) => {
    // It catches its own closing too.
    if (closing.current || !focused) navigation.dispatch(data.action);
    else leave();
  });
  useScreenBack(() => {
    leave();
    return true;
  });
  return leave;
}
