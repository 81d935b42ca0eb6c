/*
 * A multi-line input in the "area" look of the "text-field" spec. The parent holds the text, and
 * the spec's height is only the least one, so the box may be taller.
 */
import { StyleSheet } from "react-native";
import { pick, side } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { Input } from "./Input";

export type TextAreaProps = {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  maxLength?: number;
};

export function TextArea({ value, onChangeText, placeholder, maxLength }: TextAreaProps) {
  const { root } = pick(useSpec("text-field"), "area");
  return (
    <Input
      look={root.text}
      multiline
      aria-label={placeholder}
      value={value}
      onChangeText={onChangeText}
      placeholder={placeholder}
      maxLength={maxLength}
      style={[
        styles.area,
        { minHeight: root.h ?? 104 },
        {
          paddingTop: side(root.padding, 0),
          paddingRight: side(root.padding, 1),
          paddingBottom: side(root.padding, 2),
          paddingLeft: side(root.padding, 3),
        },
      ]}
    />
  );
}

/**
 * Android would otherwise centre a short text in the height of a multi-line input.
 */
const styles = StyleSheet.create({
  area: { textAlignVertical: "top" },
});
