import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewProps, type ViewStyle } from "react-native";
import { useScreenLeft } from "../../layers/ownScreen";
import { ScreenRootContext } from "../../layers/useMeasureInWindow";
import { Pressable } from "../buttons/Pressable";
import { OverlayWindow } from "./OverlayWindow";
import { useOverlayTurn } from "./overlayTurn";
import { useDoublePressGuard } from "./useDoublePressGuard";

export type OverlayProps = {
  visible: boolean;
  /** Called for the system's back action, and for a press on the backdrop if that `closes`. */
  onClose: () => void;
  onShow?: () => void;
  /**
   * Lies between page and content. Give it a label for screen readers where the content has no
   * close button.
   */
  backdrop: { color?: string; closes?: boolean; label?: string };
  /** Lets the overlay rotate with the phone; otherwise it stays in portrait. */
  turns?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * A layer over the whole window for menus and dialogs. It closes when another screen comes in front of
 * its own, as by a notification: it would lie over that one too.
 */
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
  useScreenLeft(onClose, visible);
  const back = [StyleSheet.absoluteFill, styles.backdrop, { backgroundColor: backdrop.color }];
  const access = backdrop.label
    ? ({ role: "button", "aria-label": backdrop.label } as const)
    : { "aria-hidden": true, tabIndex: -1 as const };
  return (
    <OverlayWindow visible={shown} onClose={onClose} onShow={onShow} turns={turns}>
      <Guarded style={[styles.window, style]}>
        {/* It fills the window, not the screen that it belongs to. */}
        <ScreenRootContext value={null}>{children}</ScreenRootContext>
        {/* Rendered last, so that the Tab key reaches the content first; `zIndex` puts it beneath. */}
        {backdrop.closes ? (
          // An iPhone's reader would touch the middle of the window, where the content lies.
          <Pressable {...access} onPress={onClose} onAccessibilityTap={onClose} style={back} />
        ) : (
          <View style={back} />
        )}
      </Guarded>
    </OverlayWindow>
  );
}

/** Mounted anew for each opening, which the guard begins with. */
const Guarded = ({ style, ...props }: ViewProps) => (
  <View {...props} collapsable={false} style={[style, useDoublePressGuard()]} />
);

const styles = StyleSheet.create({
  window: { flex: 1 },
  backdrop: { zIndex: -1 },
});
