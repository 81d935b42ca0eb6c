import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Pressable, useTheme } from "@/design";
import { LIGHTBOX } from "./lightboxLook";

export type LbxButtonProps = {
  icon: IconName;
  label: string;
  onPress(): void;
  disabled?: boolean;
};

const { size, icon: iconSize, fill, ripple } = LIGHTBOX.button;
const RIPPLE = { color: ripple, borderless: true, radius: size / 2 };

export function LbxButton({ icon, label, onPress, disabled }: LbxButtonProps) {
  const { skin } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      hitSlop={6}
      ripple={skin === "android" ? RIPPLE : undefined}
      style={({ pressed }) => [
        styles.place,
        styles.button,
        pressed && skin === "ios" && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Icon name={icon} size={iconSize} color={LIGHTBOX.ink} />
    </Pressable>
  );
}

/** Fills a missing button's place, so that the text between two buttons stays centred. */
export const NoButton = () => <View style={styles.place} />;

const styles = StyleSheet.create({
  place: { width: size, height: size },
  button: {
    alignItems: "center",
    justifyContent: "center",
    borderRadius: size / 2,
    backgroundColor: fill,
  },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.3 },
});
