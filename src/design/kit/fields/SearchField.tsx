/*
 * Draws a one-line search input with an optional icon before it and, while there is text, a clear
 * button after it. The text lives with the parent: typing and clearing both go out through
 * `onChangeText`, and the field shows whatever `value` comes back.
 */
import { type ReactNode, useRef } from "react";
import { StyleSheet, type TextInput, View } from "react-native";
import { useT } from "@/i18n/useT";
import { Icon } from "../../icons/Icon";
import { useAnnounced } from "../../layers/useAnnounced";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { touchSlop } from "../buttons/rippleOf";
import { Input } from "./Input";

export type SearchFieldProps = {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  icon?: ReactNode;
  /** Whether the list below is empty. If something is typed by then, a screen reader says so. */
  noMatches?: boolean;
  autoFocus?: boolean;
};

export function SearchField({ value, onChangeText, placeholder, ...props }: SearchFieldProps) {
  const theme = useTheme();
  const { t } = useT();
  const { root, parts } = pick(useSpec("search-field"));
  // Spaces alone don't count as a query, so nothing is said for them. `noMatches` is up to the
  // parent; nothing here looks at the list.
  useAnnounced(props.noMatches && value.trim() !== "" && t("No matches"));
  const input = useRef<TextInput>(null);
  const look = parts.input?.text;
  // This look sizes and colours the clear glyph; the leading `icon` is drawn as the parent made
  // it. Without a size, 20 is assumed and the disc becomes 0.9 * 20 = 18.
  const mark = parts.icon?.icon;
  // A disc looks larger than an outline of the same size.
  const clearSize = Math.round(0.9 * (mark?.size ?? 20));
  // The button goes away once `value` comes back empty, so the focus is put into the input to let
  // typing go on.
  const clear = () => {
    onChangeText("");
    input.current?.focus();
  };
  return (
    <View
      style={[
        styles.field,
        !root.background && { backgroundColor: theme.glass?.glass },
        boxStyle(root, theme, { size: "h" }),
      ]}
    >
      {props.icon}
      <Input
        ref={input}
        autoFocus={props.autoFocus}
        look={look}
        aria-label={placeholder}
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        placeholderTextColor={theme.resolve(look?.placeholder) ?? theme.color.textTertiary}
        returnKeyType="search"
        style={styles.input}
      />
      {value ? (
        <Pressable
          role="button"
          aria-label={t("Clear")}
          onPress={clear}
          hitSlop={touchSlop(theme, { w: clearSize, h: clearSize })}
        >
          <Icon name="clear" size={clearSize} color={theme.resolve(mark?.color)} />
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { flexDirection: "row", alignItems: "center", gap: 8 },
  // As high as the field, so that a press anywhere beside the text lands in it.
  input: { flex: 1, alignSelf: "stretch" },
});
