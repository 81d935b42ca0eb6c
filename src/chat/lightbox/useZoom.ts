import { useEffect, useLayoutEffect, useState } from "react";
import { Animated, type GestureResponderEvent, type GestureResponderHandlers } from "react-native";
import { nativeDriver } from "@/common/gestures/nativeDriver";
import { useReduceMotion } from "@/common/gestures/useReduceMotion";
import { useServices } from "@/services/useServices";
import { type Point, UNZOOMED, type Zoom } from "./zoom";
import { ZoomGesture, type ZoomStage } from "./zoomGesture";

const SPRING = { speed: 18, bounciness: 0, useNativeDriver: nativeDriver };

const pointOf = ({ pageX: x, pageY: y }: { pageX: number; pageY: number }): Point => ({ x, y });

const fingersOf = ({ nativeEvent }: GestureResponderEvent): Point[] =>
  nativeEvent.touches.length > 0
    ? Array.from(nativeEvent.touches, pointOf)
    : [pointOf(nativeEvent)];

/** Pans and scales a picture by touch, without re-rendering, while its page is `active`. */
export function useZoom(page: Omit<ZoomStage, "show">, active: boolean) {
  const { scheduler } = useServices().runtime;
  const reduceMotion = useReduceMotion();
  const [pan] = useState(() => new Animated.ValueXY(UNZOOMED.pan));
  const [scale] = useState(() => new Animated.Value(UNZOOMED.scale));

  const stage: ZoomStage = {
    ...page,
    show(zoom: Zoom, glide: boolean) {
      if (glide && !reduceMotion) {
        Animated.parallel([
          Animated.spring(pan, { ...SPRING, toValue: zoom.pan }),
          Animated.spring(scale, { ...SPRING, toValue: zoom.scale }),
        ]).start();
      } else {
        pan.setValue(zoom.pan);
        scale.setValue(zoom.scale);
      }
    },
  };
  const [gesture] = useState(() => new ZoomGesture(scheduler, stage));
  useLayoutEffect(() => gesture.playOn(stage));
  useEffect(() => (active ? () => gesture.reset() : undefined), [gesture, active]);

  const handlers: GestureResponderHandlers = {
    onStartShouldSetResponder: () => true,
    onMoveShouldSetResponder: (event) => gesture.claimsMove(fingersOf(event).length),
    onResponderTerminationRequest: () => gesture.letsGo(),
    onResponderGrant: (event) => gesture.start(fingersOf(event)),
    // Before the fingers move, or the pager takes a pinch for a swipe.
    onResponderStart(event) {
      const fingers = fingersOf(event);
      if (fingers.length > 1) gesture.start(fingers);
    },
    onResponderMove: (event) => gesture.move(fingersOf(event)),
    onResponderRelease: ({ nativeEvent }) => gesture.release(pointOf(nativeEvent)),
    onResponderTerminate: () => gesture.end(),
  };
  return { handlers, transform: [{ translateX: pan.x }, { translateY: pan.y }, { scale }] };
}
