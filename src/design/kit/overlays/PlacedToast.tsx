import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useSheetKeyboardInset } from "../../keyboard/useSheetKeyboardInset";
import { toastLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { Toast } from "./Toast";
import type { ToastMessage } from "./toastStore";

/** Between the toast and a keyboard that would cover it. */
const ABOVE_KEYBOARD = 16;

type PlacedToastProps = {
  message: ToastMessage;
  /** Distance from the top, where the skin shows the toast there. */
  top?: number;
};

/** The toast where its layer shows it. */
export function PlacedToast({ message, top }: PlacedToastProps) {
  const insets = useSafeAreaInsets();
  const look = toastLook(useTheme());
  const { ref, inset, onLayout } = useSheetKeyboardInset();
  const bottom = Math.max(look.bottom + insets.bottom, inset > 0 ? inset + ABOVE_KEYBOARD : 0);
  const place =
    look.placement === "top"
      ? { top: top ?? insets.top + 8 }
      : { bottom, paddingHorizontal: look.inset };
  return (
    <>
      <View ref={ref} collapsable={false} onLayout={onLayout} style={styles.layer} />
      <View style={[styles.host, place]}>
        <Toast key={message.id} {...message} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
  host: { position: "absolute", left: 0, right: 0, zIndex: 100, pointerEvents: "none" },
});
