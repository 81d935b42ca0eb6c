import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { Close, IconButton, Pressable, rippleOf, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { NoticeBannerItem } from "../model/noticeBanners";

type NoticeBannerProps = {
  items: readonly NoticeBannerItem[];
  /** On the app's root the status bar lies above it, in a sheet nothing. */
  layer: "root" | "screen";
  onOpen: () => void;
  onDismiss: () => void;
};

/** Tells of a notice, or of several tasks that ended together, over the top of what is on screen. */
export function NoticeBanner({ items, layer, onOpen, onDismiss }: NoticeBannerProps) {
  const theme = useTheme();
  const { color, m3, type, shadow } = theme;
  const { t } = useT();
  const insets = useSafeAreaInsets();
  const [first] = items;
  if (!first) return null;

  const { title, body } =
    items.length === 1
      ? first
      : {
          title: t("Multiple task updates"),
          body: `${items.length} · ${t("View notifications")}`,
        };
  const surface = m3
    ? { backgroundColor: m3.high, boxShadow: shadow.m3High }
    : {
        backgroundColor: color.surface,
        borderWidth: 1,
        borderColor: color.borderStrong,
        boxShadow: shadow.overlay,
      };
  return (
    <View
      role="alert"
      style={[styles.card, surface, { top: 8 + (layer === "root" ? insets.top : 0) }]}
    >
      <Pressable
        role="button"
        aria-label={title}
        onPress={onOpen}
        ripple={rippleOf(theme)}
        style={({ pressed }) => [styles.main, pressed && !m3 && styles.pressed]}
      >
        <Text numberOfLines={1} style={[type.stateTitle, { color: color.textHeading }]}>
          {title}
        </Text>
        {body ? (
          <Text numberOfLines={2} style={[type.alertBody, { color: color.textSecondary }]}>
            {body}
          </Text>
        ) : null}
      </Pressable>
      <IconButton
        label={t("Dismiss notification")}
        icon={<Close size={18} color={color.textSecondary} />}
        onPress={onDismiss}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    position: "absolute",
    left: 12,
    right: 12,
    // Above the toast.
    zIndex: 120,
    flexDirection: "row",
    alignItems: "center",
    borderRadius: 16,
    overflow: "hidden",
  },
  main: { flex: 1, gap: 2, paddingVertical: 12, paddingLeft: 16, paddingRight: 4 },
  pressed: { opacity: 0.6 },
});
