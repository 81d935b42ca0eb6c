import { NavigationContext } from "@react-navigation/native";
import { useContext, useEffect, useEffectEvent } from "react";

/**
 * Tells, whenever it is asked, whether the screen that the caller stands on is in front. What stands on
 * none, such as a question over the whole app, always is.
 */
export function useIsInFront(): () => boolean {
  const screen = useContext(NavigationContext);
  return () => screen?.isFocused() ?? true;
}

/** Calls back, while `on`, when another screen comes in front of the caller's own. */
export function useScreenLeft(onLeft: () => void, on: boolean): void {
  const screen = useContext(NavigationContext);
  const left = useEffectEvent(onLeft);
  useEffect(() => {
    if (on) return screen?.addListener("blur", () => left());
  }, [screen, on]);
}
