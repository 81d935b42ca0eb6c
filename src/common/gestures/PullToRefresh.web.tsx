import { useEffect, useEffectEvent, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { RingSpinner, useTheme } from "@/design";
import { useOneAtATime } from "../load/useOneAtATime";
import { followPulls } from "./followPulls";
import type { PullToRefreshView } from "./pullToRefreshProps";

/** How far to pull for a refresh. The mark moves half as far as the finger. */
const ENOUGH = 96;
const MARK = 40;

/** react-native-web's `RefreshControl` does nothing, so the pull is built here. */
export const PullToRefresh: PullToRefreshView = ({ onRefresh, style, children }) => {
  const { color, shadow } = useTheme();
  const frame = useRef<View>(null);
  const [pulled, setPulled] = useState(0);
  const refresh = useOneAtATime(onRefresh);

  const release = useEffectEvent((distance: number) => {
    setPulled(0);
    if (distance >= ENOUGH) refresh.run();
  });
  useEffect(() => {
    const node = frame.current;
    if (!(node instanceof HTMLElement)) return;
    return followPulls(node, {
      onPull: (distance) => setPulled(Math.min(distance, ENOUGH * 1.25)),
      onRelease: (distance) => release(distance),
    });
  }, []);

  const shown = refresh.underWay ? Math.max(pulled, ENOUGH) : pulled;
  return (
    <View ref={frame} style={[style, styles.frame]}>
      {children}
      {shown > 0 ? (
        <View
          style={[
            styles.mark,
            {
              backgroundColor: color.raised,
              boxShadow: shadow.overlay,
              opacity: Math.min(1, shown / ENOUGH),
              transform: [{ translateY: shown / 2 - MARK / 2 }],
            },
          ]}
        >
          <RingSpinner size={20} />
        </View>
      ) : null}
    </View>
  );
};

const styles = StyleSheet.create({
  frame: { overflow: "hidden" },
  mark: {
    position: "absolute",
    top: 0,
    alignSelf: "center",
    width: MARK,
    height: MARK,
    borderRadius: MARK / 2,
    alignItems: "center",
    justifyContent: "center",
    pointerEvents: "none",
  },
});
