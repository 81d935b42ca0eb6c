import { Animated, Easing } from "react-native";
import { useLoop } from "@/design";
import { PULSE, type PulsingTextView } from "./motionProps";

const ease = Easing.inOut(Easing.quad);
const thereAndBack = (share: number) => ease(1 - Math.abs(1 - 2 * share));

export const PulsingText: PulsingTextView = ({ style, ...props }) => {
  const opacity = useLoop({ from: 1, to: PULSE.lowest, ms: 2 * PULSE.ms, easing: thereAndBack });
  return <Animated.Text {...props} style={[style, { opacity }]} />;
};
