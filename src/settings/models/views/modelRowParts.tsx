/*
 * Provides the ends of a model's row: a logo at the start, and at the other end either a round
 * button that adds the model or a note that it has been added. None of them keeps state; the
 * caller decides which one stands there and what a press does.
 */
import { StyleSheet, Text, View } from "react-native";
import { Check, Icon, Pressable, rippleOf, touchSlop, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { modelMark } from "../modelVendors";

/**
 * The button's side. Half of it, 15, rounds the corners into a circle and limits the ripple to the
 * same circle.
 */
const BUTTON = 30;

/** At the start of a row: whose the model is. */
export function ModelLogo({ name }: { name: string }) {
  const { color } = useTheme();
  // A name without a mark gets the sparkle, drawn at 16 instead of 18.
  const mark = modelMark(name);
  return <Icon name={mark ?? "sparkle"} size={mark ? 18 : 16} color={color.textPrimary} />;
}

/** At the end of the row of a model that can be added. */
export function AddButton({ label, onPress }: { label: string; onPress: () => void }) {
  const theme = useTheme();
  // Only the iOS skin dims the pressed button, to 0.7.
  const { color, skin } = theme;
  // There may be no ripple; then the falsy value is passed on as it is, and nothing is spread.
  const ripple = rippleOf(theme, color.accentText);
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      hitSlop={touchSlop(theme, { w: BUTTON, h: BUTTON })}
      ripple={ripple && { ...ripple, borderless: true, radius: BUTTON / 2 }}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: color.accentSubtle },
        pressed && skin === "ios" && styles.pressed,
      ]}
    >
      <Icon name="plus" size={16} color={color.accentText} />
    </Pressable>
  );
}

/** Takes the button's place once the model is in the list. */
export function Added() {
  const { t } = useT();
  const { color } = useTheme();
  return (
    <View style={styles.added}>
      <Check size={15} color={color.textTertiary} />
      <Text style={[styles.addedText, { color: color.textTertiary }]}>{t("Added")}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  button: {
    width: BUTTON,
    height: BUTTON,
    borderRadius: BUTTON / 2,
    alignItems: "center",
    justifyContent: "center",
  },
  pressed: { opacity: 0.7 },
  added: { flexDirection: "row", alignItems: "center", gap: 4 },
  addedText: { fontSize: 13.5 },
});
