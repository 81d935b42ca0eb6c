import type { ReactNode } from "react";
import { Modal, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Pressable } from "../buttons/Pressable";
import { useOverlayTurn } from "./overlayTurn";

export type OverlayProps = {
  visible: boolean;
  /** For the system's way back, and for a press beside the content if the backdrop `closes`. */
  onClose: () => void;
  onShow?: () => void;
  /** What lies between page and content. Its label is read out, where the content has no way back. */
  backdrop: { color?: string; closes?: boolean; label?: string };
  /** It turns with the phone; others stay upright. */
  turns?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A layer over the whole window for menus and dialogs. */
export function Overlay({
  visible,
  onClose,
  onShow,
  backdrop,
  turns,
  style,
  children,
}: OverlayProps) {
  const shown = useOverlayTurn(visible);
  const back = [StyleSheet.absoluteFill, styles.backdrop, { backgroundColor: backdrop.color }];
  const access = backdrop.label
    ? ({ role: "button", "aria-label": backdrop.label } as const)
    : { "aria-hidden": true, tabIndex: -1 as const };
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      supportedOrientations={turns ? ["portrait", "landscape"] : undefined}
      visible={shown}
      onRequestClose={onClose}
      onShow={onShow}
    >
      <View style={[styles.window, style]}>
        {children}
        {/* Last, so that the keyboard comes to the content first, but beneath it. */}
        {backdrop.closes ? (
          <Pressable {...access} onPress={onClose} style={back} />
        ) : (
          <View style={back} />
        )}
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1 },
  backdrop: { zIndex: -1 },
});
