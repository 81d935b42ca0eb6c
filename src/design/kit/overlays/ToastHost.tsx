import { useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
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
  const insets = useSafeAreaInsets();
  const look = toastLook(useTheme());
  if (!current || !chosen) return null;
  const place =
    look.placement === "top"
      ? { top: top ?? insets.top + 8 }
      : { bottom: look.bottom + insets.bottom, paddingHorizontal: look.inset };
  return (
    <View style={[styles.host, place]}>
      <Toast key={current.id} message={current.message} />
    </View>
  );
}

const styles = StyleSheet.create({
  host: { position: "absolute", left: 0, right: 0, zIndex: 100, pointerEvents: "none" },
});
