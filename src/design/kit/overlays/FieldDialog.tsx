import { StyleSheet, View } from "react-native";
import { useSheetKeyboardInset } from "../../keyboard/useSheetKeyboardInset";
import { useTheme } from "../../theme/useTheme";
import { DialogBox, type DialogBoxProps } from "./DialogBox";
import { Overlay, type OverlayProps } from "./Overlay";

type FieldDialogProps = DialogBoxProps & Pick<OverlayProps, "onClose" | "onShow">;

/**
 * A dialog in which something is typed; it stays above the keyboard. Android opens that only once the
 * dialog's window is there, so `onShow` has to focus the field.
 */
export function FieldDialog({ onClose, onShow, ...box }: FieldDialogProps) {
  const { color } = useTheme();
  const { ref, inset, onLayout } = useSheetKeyboardInset();
  return (
    <Overlay visible onClose={onClose} onShow={onShow} backdrop={{ color: color.scrim }}>
      <View
        ref={ref}
        collapsable={false}
        onLayout={onLayout}
        style={[styles.window, { paddingBottom: 16 + inset }]}
      >
        <DialogBox {...box} />
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: "center", justifyContent: "center", padding: 16 },
});
