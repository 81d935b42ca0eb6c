import { StyleSheet } from "react-native";
import { useT } from "@/i18n/useT";
import { useTheme } from "../../theme/useTheme";
import type { ConfirmRequest } from "./confirmRequest";
import { DialogBox } from "./DialogBox";
import { Overlay } from "./Overlay";

type Props = { request: ConfirmRequest; onAnswer: (confirmed: boolean) => void };

/** Stands in for the system's dialog where there is none. */
export function ConfirmDialog({ request, onAnswer }: Props) {
  const { color } = useTheme();
  const { t } = useT();
  const cancel = request.cancel ?? t("Cancel");
  const dismiss = () => onAnswer(false);
  return (
    <Overlay
      visible
      onClose={dismiss}
      backdrop={{ closes: true, color: color.scrim }}
      style={styles.window}
    >
      <DialogBox
        title={request.title}
        message={request.message}
        actions={[
          ...(request.cancel === null ? [] : [{ label: cancel, onPress: dismiss }]),
          { label: request.confirm, onPress: () => onAnswer(true), danger: request.destructive },
        ]}
      />
    </Overlay>
  );
}

const styles = StyleSheet.create({
  window: { alignItems: "center", justifyContent: "center", padding: 16 },
});
