import { type ReactNode, useRef, useState } from "react";
import { StyleSheet, type TextInput, View } from "react-native";
import { useLastWordsInSight } from "@/common/voice/useLastWordsInSight";
import { Input, useMetrics, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { PICKER_INSET, type PickerFrame, pickerFrame } from "./place/pickerFrame";

export type MessageFieldProps = {
  text: string;
  placeholder: string;
  dictating: boolean;
  /** The message is being sent: anything typed now would be lost when the sheet closes. */
  sending: boolean;
  onChangeText: (text: string) => void;
  onFocus: () => void;
  /** Renders the picker over the field's lower end, within the given size. */
  picker: (frame: PickerFrame) => ReactNode;
};

/** The first message. It takes all the height that the sheet has left. */
export function MessageField({
  text,
  placeholder,
  dictating,
  onChangeText,
  ...props
}: MessageFieldProps) {
  const { color } = useTheme();
  const { pageX } = useMetrics();
  const { compose } = useShellSpec();
  const { t } = useT();
  const input = useRef<TextInput>(null);
  const caret = useLastWordsInSight(input, text, dictating);
  const [focused, setFocused] = useState(false);
  const [frame, setFrame] = useState<PickerFrame>();
  const [paddingVertical, paddingHorizontal] = compose.boxPad;
  return (
    <View
      style={[styles.room, { flexBasis: compose.minInput, marginHorizontal: pageX }]}
      onLayout={({ nativeEvent }) => setFrame(pickerFrame(nativeEvent.layout))}
    >
      <Input
        {...caret}
        ref={input}
        multiline
        autoFocus
        readOnly={props.sending}
        aria-label={placeholder}
        placeholder={dictating ? t("Listening…") : placeholder}
        placeholderTextColor={color.textTertiary}
        value={text}
        onChangeText={onChangeText}
        onFocus={() => {
          setFocused(true);
          props.onFocus();
        }}
        onBlur={() => setFocused(false)}
        style={[
          styles.input,
          {
            color: color.textPrimary,
            fontSize: compose.inputSize,
            lineHeight: compose.inputLh,
            letterSpacing: compose.inputLs,
          },
          compose.boxed && {
            paddingVertical,
            paddingHorizontal,
            borderWidth: 1,
            borderRadius: compose.boxRadius,
            borderColor: focused ? color.textQuaternary : color.hairline,
            backgroundColor: color.surface,
          },
        ]}
      />
      {frame ? <View style={styles.picker}>{props.picker(frame)}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  room: { flexGrow: 1, flexShrink: 1, minHeight: 0, marginTop: 4 },
  input: { flex: 1, minHeight: 0, textAlignVertical: "top" },
  picker: { position: "absolute", left: PICKER_INSET, bottom: PICKER_INSET },
});
