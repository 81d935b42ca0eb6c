import { type NativeTouchEvent, Platform } from "react-native";

/**
 * Where a finger is by now, from the top left corner of the view that it was put on. On Android a touch's own
 * `locationX` and `locationY` count from whatever lies under the finger meanwhile (`TouchesHelper.kt`).
 */
export function touchPlace(
  start: NativeTouchEvent,
  now: NativeTouchEvent,
): { x: number; y: number } {
  if (Platform.OS !== "android") return { x: now.locationX, y: now.locationY };
  return {
    x: now.pageX - start.pageX + start.locationX,
    y: now.pageY - start.pageY + start.locationY,
  };
}
