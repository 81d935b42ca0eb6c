import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import {
  boxStyle,
  fadeTo,
  Icon,
  Pressable,
  pick,
  rippleOf,
  textStyle,
  useShellSpec,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { NewSessionButton } from "./NewSessionButton";

export type HomeDockProps = {
  /** The screen that it floats over. */
  variant: "home" | "sessions";
  onCompose: () => void;
  onSearch: () => void;
  /** Over the sessions: only the button's icon, while the list is scrolled down. */
  collapsed?: boolean;
};

/** What floats at the lower edge of home and of the sessions: a way to start something, and the search. */
export function HomeDock({ variant, onCompose, onSearch, collapsed }: HomeDockProps) {
  const theme = useTheme();
  const { t } = useT();
  const { skin, color } = theme;
  const { dock } = useShellSpec();
  const onHome = variant === "home";
  const { root, parts } = pick(useSpec("home-dock"), onHome ? "default" : "sessions");
  const insets = useSafeAreaInsets();

  if (!onHome && skin === "android") {
    return <NewSessionButton onPress={onCompose} collapsed={collapsed} />;
  }

  const safe = skin === "android" ? Math.max(dock.bottom, insets.bottom + 1) : dock.bottom;
  const gap = typeof root.gap === "number" ? root.gap : 8;
  const { composer, search } = parts;
  const ripple = rippleOf(theme, undefined, "strong");
  const shrunk = (pressed: boolean, scale: number) =>
    pressed && skin === "ios" && { transform: [{ scale }] };
  const bottom = onHome ? safe : insets.bottom + 8;
  return (
    <>
      {onHome ? (
        <View
          style={[
            styles.fade,
            { height: bottom + (root.h ?? 0) + FADE_ABOVE },
            fadeTo("bottom", color.canvas, 60),
          ]}
        />
      ) : null}
      <View style={[styles.layer, { bottom, paddingHorizontal: onHome ? dock.side : 16 }]}>
        <View style={[styles.row, { minHeight: root.h, gap }]}>
          <Pressable
            role="button"
            aria-label={t("Ask or start a task…")}
            onPress={onCompose}
            ripple={ripple}
            style={({ pressed }) => [
              styles.composer,
              { gap },
              boxStyle({ padding: dock.composerPad }, theme),
              boxStyle(composer, theme, { size: "h" }),
              shrunk(pressed, 0.985),
            ]}
          >
            {onHome ? null : (
              <Icon name="plus" size={20} color={theme.resolve(composer?.text?.color)} />
            )}
            <Text
              numberOfLines={1}
              style={[
                styles.prompt,
                textStyle(composer?.text, theme),
                onHome && { color: color.textTertiary },
              ]}
            >
              {t("Ask or start a task…")}
            </Text>
            <Icon
              name="mic"
              size={dock.mic}
              color={onHome ? color.textTertiary : color.textSecondary}
            />
          </Pressable>
          <Pressable
            role="button"
            aria-label={t("Search")}
            onPress={onSearch}
            ripple={ripple}
            style={({ pressed }) => [
              styles.search,
              boxStyle(search, theme, { size: true }),
              shrunk(pressed, 0.96),
            ]}
          >
            <Icon
              name="search"
              size={dock.search}
              color={onHome ? color.textSecondary : color.textPrimary}
            />
          </Pressable>
        </View>
      </View>
    </>
  );
}

/** How far above the dock the page begins to fade out. */
const FADE_ABOVE = 20;

const styles = StyleSheet.create({
  fade: { position: "absolute", left: 0, right: 0, bottom: 0, pointerEvents: "none" },
  layer: { position: "absolute", left: 0, right: 0, pointerEvents: "box-none" },
  row: { flexDirection: "row", alignItems: "center", pointerEvents: "box-none" },
  composer: { flex: 1, flexDirection: "row", alignItems: "center", overflow: "hidden" },
  prompt: { flex: 1, pointerEvents: "none" },
  search: { alignItems: "center", justifyContent: "center", overflow: "hidden" },
});
