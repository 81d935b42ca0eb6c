import { useNavigation } from "../navigation/useNavigation";
import { useFocusGained } from "./useFocusGained";
import { useForeground } from "./useForeground";

/**
 * Calls back each time the user comes back to the screen: from another one, or from outside the app.
 * Not on mount, since the screen loads by itself then.
 */
export function useReloadOnFocus(reload: () => void): void {
  const navigation = useNavigation();
  useFocusGained(reload);
  useForeground(() => {
    if (navigation.isFocused()) reload();
  });
}
