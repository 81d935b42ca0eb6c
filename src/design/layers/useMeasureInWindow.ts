import { createContext, type RefObject, useContext } from "react";
import { Dimensions, type MeasureInWindowOnSuccessCallback, type View } from "react-native";

/**
 * The view that fills the screen around, where the system measures from that one's top: see
 * `useMeasureInWindow`.
 */
export const ScreenRootContext = createContext<RefObject<View | null> | null>(null);

/**
 * Tells where a view stands in the window, for what opens beside it in a layer over all. An iPhone
 * measures what lies in a sheet or modal from that one's own top, but every screen reaches down to the
 * window's end.
 */
export function useMeasureInWindow() {
  const root = useContext(ScreenRootContext);
  return (view: View | null, tell: MeasureInWindowOnSuccessCallback): void =>
    view?.measureInWindow((x, y, width, height) => {
      if (!root?.current) return tell(x, y, width, height);
      root.current.measureInWindow((_left, rootY, _width, rootHeight) => {
        const above = Dimensions.get("window").height - (rootY + rootHeight);
        tell(x, y + above, width, height);
      });
    });
}
