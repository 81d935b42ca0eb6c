import { useEffect, useEffectEvent } from "react";
import type { UseBack } from "./backListener";

/** The newest last. */
const listeners: (() => boolean)[] = [];
let pressed = false;

/** An Escape that cancels an input method's composition, as in Chinese typing, doesn't go back. */
const onKeyDown = (event: KeyboardEvent) => {
  pressed = event.key === "Escape" && !event.isComposing;
};

/**
 * react-native-web's Modal closes on keyup and stops that event, so an open dialog takes Escape
 * first.
 */
const onKeyUp = (event: KeyboardEvent) => {
  if (event.key === "Escape" && pressed) [...listeners].reverse().some((ask) => ask());
  pressed = false;
};

export const useBack: UseBack = (onBack, on = true) => {
  const asked = useEffectEvent(onBack);
  useEffect(() => {
    if (!on) return;
    const listener = () => asked();
    if (listeners.length === 0) {
      // In the capture phase, since react-native-web's TextInput stops its key events.
      window.addEventListener("keydown", onKeyDown, true);
      window.addEventListener("keyup", onKeyUp);
    }
    listeners.push(listener);
    return () => {
      listeners.splice(listeners.indexOf(listener), 1);
      if (listeners.length > 0) return;
      window.removeEventListener("keydown", onKeyDown, true);
      window.removeEventListener("keyup", onKeyUp);
    };
  }, [on]);
};
