import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";

/** All that somebody can do to a page, as the first event of it that the page gets. */
const DEEDS = ["pointerdown", "click", "keydown", "beforeinput", "popstate"];

/**
 * React may show a change a while before it runs the change's effects, on a busy device for long enough
 * to press what has just come. There react-native-web keeps what a press does: a button that was just
 * enabled would ignore it, and any other do what it did before. So the effects that are due run before
 * the page hears of the press. Returns what ends this.
 */
export function runEffectsInTime(): () => void {
  // React has no call for it, but finishes all that it has shown before it draws anything at once.
  const root = createRoot(document.createElement("div"));
  let deeds = 0;
  const finish = ({ type, isTrusted }: Event) => {
    // This click is a script's, which opens a file picker by it. It may do so within an effect, amid which
    // React can finish nothing.
    if (type === "click" && !isTrusted) return;
    deeds += 1;
    flushSync(() => root.render(deeds));
  };
  for (const deed of DEEDS) window.addEventListener(deed, finish, true);
  return () => {
    for (const deed of DEEDS) window.removeEventListener(deed, finish, true);
  };
}
