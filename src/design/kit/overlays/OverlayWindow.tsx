import { Modal } from "react-native";
import type { OverlayWindowView } from "./overlayWindowProps";

export const OverlayWindow: OverlayWindowView = ({ onClose, turns, ...props }) => (
  <Modal
    {...props}
    transparent
    statusBarTranslucent
    navigationBarTranslucent
    animationType="fade"
    supportedOrientations={turns ? ["portrait", "landscape"] : undefined}
    onRequestClose={onClose}
  />
);
