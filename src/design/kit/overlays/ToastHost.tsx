import { type ReactNode, useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useSheetKeyboardInset } from "../../keyboard/useSheetKeyboardInset";
import { useToastHost } from "../../layers/useToastHost";
import { toastLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { Toast } from "./Toast";
import { toast } from "./toastStore";

export type ToastHostProps = {
  /** Distance from the top, where the skin shows the toast there. */
  top?: number;
  /** Renders nothing while the layer has a toast host of its own. */
  fallback?: boolean;
};

/** Draws the toast while its layer is the one on top. */
export function ToastHost({ top, fallback = false }: ToastHostProps) {
  const current = useSyncExternalStore(toast.subscribe, toast.getState);
  const chosen = useToastHost(fallback);
  if (!current || !chosen) return null;
  return (
    <Placed top={top}>
      <Toast key={current.id} {...current} />
    </Placed>
  );
}

/** Between the toast and a keyboard that would cover it. */
const ABOVE_KEYBOARD = 16;

function Placed({ top, children }: { top: number | undefined; children: ReactNode }) {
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
      <View style={[styles.host, place]}>{children}</View>
    </>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
  host: { position: "absolute", left: 0, right: 0, zIndex: 100, pointerEvents: "none" },
});
