import type { GestureResponderEvent } from "react-native";

/**
 * Whether a drag to the right would scroll what lies under the finger, such as a rail that isn't at its
 * start. The browser does that whoever else follows the drag.
 */
export function scrollsBack({ target }: GestureResponderEvent): boolean {
  for (let node: unknown = target; node instanceof Element; node = node.parentElement) {
    if (node.scrollLeft > 0) return true;
  }
  return false;
}
