import type { ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { View } from "react-native";
import { ComeIn } from "./ComeIn";

export type StepDirection = "fwd" | "back";

type Props = { dir?: StepDirection; style?: StyleProp<ViewStyle>; children: ReactNode };

/** The form of one step. Give it the step as its key, since it animates only on mount. */
export const StepIn = ({ dir, ...props }: Props) =>
  dir ? <ComeIn {...props} entrance={dir} /> : <View {...props} />;
