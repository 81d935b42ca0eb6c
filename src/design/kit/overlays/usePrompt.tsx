import { type ReactElement, useRef, useState } from "react";
import { Platform, StyleSheet, type TextInput } from "react-native";
import { useT } from "@/i18n/useT";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Input } from "../fields/Input";
import { FieldDialog } from "./FieldDialog";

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
  const submit = () => {
    onClose();
    request.onSubmit(text);
  };
  return (
    <FieldDialog
      title={request.title}
      message={request.message}
      onClose={onClose}
      onShow={() => input.current?.focus()}
      actions={[
        { label: t("Cancel"), onPress: onClose },
        { label: request.confirm ?? t("Save"), onPress: submit },
      ]}
    >
      <Input
        ref={input}
        // On Android React Native's field would have the focus before the dialog's window is there. That
        // opens no keyboard, and `onShow` would have nothing left to do.
        autoFocus={Platform.OS !== "android"}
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
    </FieldDialog>
  );
}

const styles = StyleSheet.create({
  field: { flexShrink: 0, marginTop: 16, borderWidth: 1 },
});
