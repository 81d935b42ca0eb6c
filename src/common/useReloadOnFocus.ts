import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffectEvent, useRef } from "react";

/** Calls back each time the reader returns to the screen, not when it first appears: it loads by itself then. */
export function useReloadOnFocus(reload: () => void): void {
  const shownBefore = useRef(false);
  const returned = useEffectEvent(reload);
  useFocusEffect(
    useCallback(() => {
      if (shownBefore.current) returned();
      shownBefore.current = true;
    }, []),
  );
}
