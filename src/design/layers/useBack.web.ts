import { useEffect, useEffectEvent } from "react";
import type { UseBack } from "./backListener";

/** The newest last. */
const listeners: (() => boolean)[] = [];
let pressed = false;

/** An Escape that ends the composing of a Chinese text is no press of the key to the page. */
const onKeyDown = (event: KeyboardEvent) => {
  pressed = event.key === "Escape" && !event.isComposing;
};

/** The toolkit's dialogs close at the key's release, and keep it from the window. */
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
      // Captured, since the toolkit's text fields keep their keys to themselves.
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
