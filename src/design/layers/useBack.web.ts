/*
 * Keeps the enabled back handlers in one list for the whole module and asks them from the newest
 * down until one returns true. An Escape that is pressed and released asks the whole list, while
 * `browserBack` asks only those that aren't a navigator screen's. The window's key listeners come
 * with the first handler and go with the last.
 */
import { useEffect, useEffectEvent } from "react";
import type { UseBack } from "./backListener";
import { browserBack } from "./browserBack";
import { useIsInFront } from "./ownScreen";

type Listener = { ask(): boolean; isScreen: boolean };

/** The newest last. */
const listeners: Listener[] = [];
/**
 * Whether the last keydown was an Escape that counts. Any other key pressed before the release
 * clears it.
 */
let pressed = false;

/**
 * Copied first, as `reverse` would turn the shared list itself around. `some` stops at the first
 * that returns true, so older ones aren't asked.
 */
const ask = (asked: readonly Listener[]) => [...asked].reverse().some((each) => each.ask());
const withinPage = () => listeners.filter(({ isScreen }) => !isScreen);

browserBack.listen({ isOpen: () => withinPage().length > 0, close: () => ask(withinPage()) });

/** An Escape that cancels an input method's composition, as in Chinese typing, doesn't go back. */
const onKeyDown = (event: KeyboardEvent) => {
  pressed = event.key === "Escape" && !event.isComposing;
};

const onKeyUp = (event: KeyboardEvent) => {
  if (event.key === "Escape" && pressed) ask(listeners);
  pressed = false;
};

function useListener(onBack: () => boolean, on: boolean, isScreen: boolean) {
  const isInFront = useIsInFront();
  // A handler whose screen isn't in front gives false without running `onBack`, and the next older
  // one gets its turn.
  const asked = useEffectEvent(() => isInFront() && onBack());
  useEffect(() => {
    if (!on) return;
    // The object is new for each run of the effect, so the cleanup finds exactly its own entry, in
    // whatever order layers close.
    const listener = { ask: () => asked(), isScreen };
    if (listeners.length === 0) {
      // In the capture phase, since react-native-web's TextInput stops its key events.
      window.addEventListener("keydown", onKeyDown, true);
      window.addEventListener("keyup", onKeyUp);
    }
    listeners.push(listener);
    if (!isScreen) browserBack.opened();
    return () => {
      listeners.splice(listeners.indexOf(listener), 1);
      if (listeners.length > 0) return;
      window.removeEventListener("keydown", onKeyDown, true);
      window.removeEventListener("keyup", onKeyUp);
    };
  }, [on, isScreen]);
}

export const useBack: UseBack = (onBack, on = true) => useListener(onBack, on, false);

export const useScreenBack: UseBack = (onBack, on = true) => useListener(onBack, on, true);
