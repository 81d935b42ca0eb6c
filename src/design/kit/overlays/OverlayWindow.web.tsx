import { useEffect, useEffectEvent, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
import { StyleSheet, View } from "react-native";
import { isStill, leaveCopy } from "../../layers/inertCopy";
import { useBack } from "../../layers/useBack";
import { useLayer } from "../../layers/useLayer";
import { browserStyle } from "../browserStyle";
import type { OverlayWindowView } from "./overlayWindowProps";

const FADE = { duration: 150, easing: "ease-out", fill: "forwards" } as const;

/**
 * Not react-native-web's Modal: that one is a dialog without a name, also around a menu, keeps the focus
 * by other means than the app's layers do, and can be pressed while it fades.
 */
export const OverlayWindow: OverlayWindowView = ({ visible, ...props }) =>
  visible
    ? createPortal(<Open {...props} />, document.querySelector("main") ?? document.body)
    : null;

type OpenProps = Omit<Parameters<OverlayWindowView>[0], "visible">;

function Open({ onClose, onShow, children }: OpenProps) {
  const frame = useRef<View>(null);
  useLayer([frame]);
  useLayoutEffect(() => {
    const node = frame.current;
    if (!(node instanceof HTMLElement)) return;
    if (!isStill()) node.animate([{ opacity: 0 }, {}], FADE);
    return () => leaveCopy(node, (copy) => copy.animate([{}, { opacity: 0 }], FADE));
  }, []);
  const shown = useEffectEvent(() => onShow?.());
  useEffect(() => shown(), []);
  return (
    <View ref={frame} style={styles.frame}>
      <Closing onClose={onClose} />
      {children}
    </View>
  );
}

/** Rendered before the content: the newest listener is asked first, so the content gets Back first. */
function Closing({ onClose }: Pick<OpenProps, "onClose">) {
  useBack(() => {
    onClose();
    return true;
  });
  return null;
}

const styles = StyleSheet.create({
  frame: browserStyle({ position: "fixed", inset: "0" }),
});
