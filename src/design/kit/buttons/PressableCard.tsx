import type { ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { Pressable } from "./Pressable";

type CardProps = {
  /** Without it the card answers no touch. */
  onPress?: () => void;
  label: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A card that is one button as a whole and gives way a little while pressed. */
export function PressableCard({ onPress, label, style, children }: CardProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [style, pressed && { transform: [{ scale: 0.99 }] }]}
    >
      {children}
    </Pressable>
  );
}
