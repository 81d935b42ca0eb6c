import { type ReactElement, useRef, useState } from "react";
import { StyleSheet, type TextInput, View } from "react-native";
import { useT } from "@/i18n/useT";
import { useSheetKeyboardInset } from "../../keyboard/useSheetKeyboardInset";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Input } from "../fields/Input";
import { DialogBox } from "./DialogBox";
import { Overlay } from "./Overlay";

export type PromptRequest = {
  title: string;
  message?: string;
  /** What the field starts with. */
  value?: string;
  placeholder?: string;
  /** The label of the button that submits. */
  confirm?: string;
  /** Gets the text just as it was typed: spaces around it and an empty one too. */
  onSubmit: (text: string) => void;
};

/**
 * Asks for one line of text. Returns an element for the screen to render and a function that opens
 * it; null takes an open question back.
 */
export function usePrompt(): [ReactElement | null, (request: PromptRequest | null) => void] {
  const [request, open] = useState<PromptRequest | null>(null);
  const dialog = request ? (
    <PromptDialog key={request.title} request={request} onClose={() => open(null)} />
  ) : null;
  return [dialog, open];
}

function PromptDialog({ request, onClose }: { request: PromptRequest; onClose: () => void }) {
  const theme = useTheme();
  const { t } = useT();
  const { root, parts } = pick(useSpec("login-field"), "field");
  const [text, setText] = useState(request.value ?? "");
  const input = useRef<TextInput>(null);
  const { ref, inset, onLayout } = useSheetKeyboardInset();
  const submit = () => {
    onClose();
    request.onSubmit(text);
  };
  return (
    <Overlay
      visible
      onClose={onClose}
      // Android opens the keyboard only once the dialog's window is there.
      onShow={() => input.current?.focus()}
      backdrop={{ color: theme.color.scrim }}
    >
      <View
        ref={ref}
        collapsable={false}
        onLayout={onLayout}
        style={[styles.window, { paddingBottom: inset }]}
      >
        <DialogBox
          title={request.title}
          message={request.message}
          actions={[
            { label: t("Cancel"), onPress: onClose },
            { label: request.confirm ?? t("Save"), onPress: submit },
          ]}
        >
          <Input
            ref={input}
            autoFocus
            look={parts.input?.text}
            aria-label={request.title}
            value={text}
            onChangeText={setText}
            placeholder={request.placeholder}
            style={[
              styles.field,
              { borderColor: theme.color.borderStrong },
              boxStyle({ h: root.h, padding: root.padding, radius: root.radius }, theme, {
                size: "h",
              }),
            ]}
          />
        </DialogBox>
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: "center", justifyContent: "center", paddingHorizontal: 16 },
  field: { marginTop: 16, borderWidth: 1 },
});
