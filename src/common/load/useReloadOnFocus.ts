import { useEffect, useEffectEvent } from "react";
import { lateEnds } from "../navigation/useCloseScreen";
import { useNavigation } from "../navigation/useNavigation";
import { useFocusGained } from "./useFocusGained";
import { useForeground } from "./useForeground";

/**
 * Calls back each time the user comes back to the screen, from another one or from outside the app, and
 * when something ends that they left behind on another one. Not on mount, since the screen loads by
 * itself then.
 */
export function useReloadOnFocus(reload: () => void): void {
  const navigation = useNavigation();
  const reloadInFocus = () => {
    if (navigation.isFocused()) reload();
  };
  useFocusGained(reload);
  useForeground(reloadInFocus);
  const ended = useEffectEvent(reloadInFocus);
  useEffect(() => lateEnds.add(() => ended()), []);
}
