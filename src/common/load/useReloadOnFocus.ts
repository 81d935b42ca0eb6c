import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useEffectEvent, useRef } from "react";

/**
 * Calls back each time the reader comes to the screen, except when it was made at that moment: it loads
 * by itself then. One that a link put beneath another screen was made earlier.
 */
export function useReloadOnFocus(reload: () => void): void {
  const madeBefore = useRef(false);
  const returned = useEffectEvent(reload);
  useFocusEffect(
    useCallback(() => {
      if (madeBefore.current) returned();
    }, []),
  );
  useEffect(() => {
    madeBefore.current = true;
  }, []);
}
