import { Pressable as PlatformPressable } from "react-native";
import type { PressableView } from "./pressableProps";

export const Pressable: PressableView = ({ ripple, ...props }) => (
  <PlatformPressable {...props} android_ripple={ripple} />
);
