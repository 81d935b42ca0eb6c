import { type ReactNode, useState } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { pressRipple } from "../buttons/pressRipple";

export type UnfoldingProps = {
  /** How much shows before the first tap. */
  lines: number;
  /** Draws the text with this limit, or with none. */
  children: (numberOfLines: number | undefined) => ReactNode;
  style?: StyleProp<ViewStyle>;
};

/** A box with the beginning of a text. A tap shows all of it, the next one folds it again. */
export function Unfolding({ lines, children, style }: UnfoldingProps) {
  const theme = useTheme();
  const [whole, setWhole] = useState(false);
  return (
    <Pressable
      role="button"
      aria-expanded={whole}
      onPress={() => setWhole(!whole)}
      ripple={pressRipple(theme)}
      style={style}
    >
      {children(whole ? undefined : lines)}
    </Pressable>
  );
}
