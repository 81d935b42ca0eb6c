import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Pressable, useTheme } from "@/design";
import { LIGHTBOX } from "./lightboxLook";

export type LbxButtonProps = {
  icon: IconName;
  label: string;
  onPress(): void;
  disabled?: boolean;
  /** Flips the icon. The set's own "back" is a chevron, which doesn't match the "fwd" arrow. */
  mirrored?: boolean;
};

const { size, icon: iconSize, fill, ripple } = LIGHTBOX.button;
const RIPPLE = { color: ripple, borderless: true, radius: size / 2 };

export function LbxButton({ icon, label, onPress, disabled, mirrored }: LbxButtonProps) {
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
        mirrored && styles.mirrored,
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
  mirrored: { transform: [{ scaleX: -1 }] },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.3 },
});
