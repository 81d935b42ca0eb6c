/*
 * Draws a floating button that calls `onPress`, with a plus icon and, unless `collapsed`, its
 * label beside it. Size and look come from the `sessions` part of the `home-dock` spec through
 * `boxStyle`, the position from the local styles and the safe area.
 */
import { StyleSheet, Text } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { boxStyle, Icon, Pressable, pick, rippleOf, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

type NewSessionButtonProps = {
  onPress: () => void;
  /** Only the icon. */
  collapsed?: boolean;
};

/** Floats at the lower right over the list of sessions. */
export function NewSessionButton({ onPress, collapsed }: NewSessionButtonProps) {
  const theme = useTheme();
  const { t } = useT();
  // With a bottom inset of 34 the button ends 42 above the edge.
  const insets = useSafeAreaInsets();
  const { root } = pick(useSpec("home-dock"), "sessions");
  // The visible text goes when collapsed, so `aria-label` has to name the button. `collapsed`
  // comes last in the styles so that its padding and gap win over `boxStyle`.
  return (
    <Pressable
      role="button"
      aria-label={t("New session")}
      onPress={onPress}
      ripple={rippleOf(theme, undefined, "strong")}
      style={[
        styles.button,
        { bottom: insets.bottom + NEW_SESSION_BUTTON_BOTTOM },
        boxStyle(root, theme, { size: "h" }),
        collapsed && styles.collapsed,
      ]}
    >
      <Icon name="plus" size={24} color={theme.color.textHeading} />
      {collapsed ? null : (
        <Text numberOfLines={1} style={[styles.label, { color: theme.color.textHeading }]}>
          {t("New session")}
        </Text>
      )}
    </Pressable>
  );
}

/** Above the safe area's edge. */
const NEW_SESSION_BUTTON_BOTTOM = 8;

const styles = StyleSheet.create({
  button: {
    position: "absolute",
    right: 16,
    flexDirection: "row",
    alignItems: "center",
    overflow: "hidden",
  },
  collapsed: { paddingHorizontal: 16, gap: 0 },
  label: { fontSize: 14, fontWeight: "500" },
});
