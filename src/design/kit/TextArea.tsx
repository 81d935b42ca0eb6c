import { StyleSheet, TextInput } from "react-native";
import { pick, side, textStyle } from "../spec/styles";
import { useSpec } from "../spec/useSpec";
import { useTheme } from "../theme/useTheme";
import { inputStyles } from "./inputStyles";

export type TextAreaProps = {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  maxLength?: number;
};

export function TextArea({ value, onChangeText, placeholder, maxLength }: TextAreaProps) {
  const theme = useTheme();
  const { root } = pick(useSpec("text-field"), "area");
  return (
    <TextInput
      multiline
      aria-label={placeholder}
      value={value}
      onChangeText={onChangeText}
      placeholder={placeholder}
      maxLength={maxLength}
      placeholderTextColor={theme.resolve(root.text?.placeholder) ?? theme.color.textQuaternary}
      style={[
        inputStyles.input,
        inputStyles.growing,
        styles.area,
        { minHeight: root.h ?? 104 },
        {
          paddingTop: side(root.padding, 0),
          paddingRight: side(root.padding, 1),
          paddingBottom: side(root.padding, 2),
          paddingLeft: side(root.padding, 3),
        },
        textStyle(root.text, theme),
      ]}
    />
  );
}

const styles = StyleSheet.create({
  area: { flex: 0, flexBasis: "auto", textAlignVertical: "top" },
});
