import { Animated, Easing } from "react-native";
import type { TurningView } from "./turningProps";
import { useLoop } from "./useLoop";

export const Turning: TurningView = ({ msPerTurn, style, ...props }) => {
  const turn = useLoop({ from: 0, to: 1, ms: msPerTurn, easing: Easing.linear });
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "360deg"] });
  return <Animated.View {...props} style={[style, { transform: [{ rotate }] }]} />;
};
