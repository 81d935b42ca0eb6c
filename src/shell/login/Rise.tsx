/*
 * Wraps its children in ComeIn with the "rise" entrance, passing delay and style through.
 */
import type { ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { ComeIn } from "./ComeIn";

type Props = { delay?: number; style?: StyleProp<ViewStyle>; children: ReactNode };

export const Rise = (props: Props) => <ComeIn {...props} entrance="rise" />;
