import { Platform, Pressable as PlatformPressable, StyleSheet } from "react-native";
import { useT } from "@/i18n/useT";
import type { PressableView } from "./pressableProps";
import { useCorrectedPress } from "./useCorrectedPress";

/**
 * Android draws a ripple as a rectangle. It follows rounded corners only as the foreground of a
 * view with `overflow: "hidden"`.
 */
export const Pressable: PressableView = ({
  ripple,
  style,
  note,
  actions,
  "aria-pressed": pressed,
  ...props
}) => {
  const { t } = useT();
  const onPress = useCorrectedPress(props);
  const bounded = ripple && !ripple.borderless;
  // VoiceOver hears of React Native only that something is expanded (`RCTViewComponentView.mm`).
  const folded = Platform.OS === "ios" && props["aria-expanded"] === false && t("collapsed");
  return (
    <PlatformPressable
      {...props}
      onPress={onPress}
      // Phones know no pressed buttons, only selected ones.
      aria-selected={props["aria-selected"] ?? pressed}
      aria-valuetext={[folded, note].filter(Boolean).join(", ") || note}
      accessibilityActions={actions?.map(({ label }) => ({ name: label, label }))}
      onAccessibilityAction={({ nativeEvent }) =>
        actions?.find(({ label }) => label === nativeEvent.actionName)?.run()
      }
      // Android would else fade ground and title each for itself, and a faded title could hardly be read.
      needsOffscreenAlphaCompositing
      android_ripple={bounded ? { ...ripple, foreground: true } : ripple}
      style={(state) => [
        typeof style === "function" ? style(state) : style,
        bounded && styles.bounded,
      ]}
    />
  );
};

const styles = StyleSheet.create({ bounded: { overflow: "hidden" } });
