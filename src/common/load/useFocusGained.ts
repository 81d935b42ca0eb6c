import { useEffect, useEffectEvent } from "react";
import { useNavigation } from "../navigation/useNavigation";

/**
 * Calls back each time the screen gains the focus, but not when it mounts with it. A screen that a link
 * put beneath another mounts without the focus, so its first one counts.
 */
export function useFocusGained(onFocus: () => void): void {
  const navigation = useNavigation();
  const gained = useEffectEvent(onFocus);
  useEffect(() => {
    // React Navigation may send "focus" right after the mount too.
    let focused = navigation.isFocused();
    const stopFocus = navigation.addListener("focus", () => {
      if (!focused) gained();
      focused = true;
    });
    const stopBlur = navigation.addListener("blur", () => {
      focused = false;
    });
    return () => {
      stopFocus();
      stopBlur();
    };
  }, [navigation]);
}
