/*
 * Draws a text field with its label laid over it. The label stands in the field like a placeholder
 * while that is empty and idle, and moves up onto the outline on focus or once there is text. The
 * text belongs to the caller; only the focus is kept here. Focus and `invalid` together choose the
 * colour of ring and label.
 */
import { type Ref, useState } from "react";
import {
  type ReturnKeyTypeOptions,
  StyleSheet,
  Text,
  type TextInput,
  type TextInputProps,
  View,
} from "react-native";
import { boxStyle, Input, pick, side, textStyle, useSpec, useTheme } from "@/design";
import { accentOf, innerRing, pageColorOf } from "./loginColors";

/**
 * "email" and "username" both take an address. They differ in what iOS is told: as a username it
 * can be filled in together with a password.
 */
type Kind = "email" | "username" | "password";

/** Hints for the keyboard and the password manager. */
const KINDS: Record<Kind, TextInputProps> = {
  email: {
    keyboardType: "email-address",
    autoComplete: "email",
    textContentType: "emailAddress",
    returnKeyType: "send",
  },
  username: {
    keyboardType: "email-address",
    autoComplete: "email",
    textContentType: "username",
    returnKeyType: "send",
  },
  password: {
    autoComplete: "current-password",
    textContentType: "password",
    secureTextEntry: true,
    returnKeyType: "go",
  },
};

type Props = {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  invalid: boolean;
  disabled: boolean;
  onSubmit: () => void;
  kind?: Kind;
  /** With "next" the keyboard stays up, so that the caller can move on to another field. */
  returnKey?: ReturnKeyTypeOptions;
  /**
   * Lets the caller focus this field, for instance when "next" is pressed in the one before.
   */
  inputRef?: Ref<TextInput>;
};

/** An outlined field whose label gives way to what is typed. */
export function LoginField({
  kind = "email",
  label,
  value,
  invalid,
  disabled,
  inputRef,
  ...props
}: Props) {
  const theme = useTheme();
  const [focused, setFocused] = useState(false);
  const { root, parts } = pick(useSpec("login-field"), "field");
  const accent = accentOf(theme);
  const { dangerText } = theme.color;
  // The value counts as well as the focus, or the label would lie across the text after the field
  // is left, or when it opens already filled in.
  const raised = focused || value !== "";
  // A refused field keeps the danger colour even while focused. With undefined there is no ring,
  // and the label keeps the colour of its spec.
  const mark = invalid ? dangerText : focused ? accent : undefined;
  // The input comes before the label, so the label is painted over it; its page-coloured
  // background then interrupts the outline where it sits. The label is hidden from screen readers,
  // because the input already carries the same words as its `aria-label`.
  return (
    <View
      style={[
        boxStyle(root, theme, { padding: false, size: "h" }),
        mark !== undefined && { boxShadow: innerRing(2, mark) },
      ]}
    >
      <Input
        {...KINDS[kind]}
        {...(props.returnKey && { returnKeyType: props.returnKey })}
        ref={inputRef}
        look={parts.input?.text}
        aria-label={label}
        value={value}
        onChangeText={props.onChangeText}
        editable={!disabled}
        autoCapitalize="none"
        autoCorrect={false}
        selectionColor={accent}
        cursorColor={accent}
        submitBehavior={props.returnKey === "next" ? "submit" : "blurAndSubmit"}
        // Only the browser heeds this one: there, what was refused can be typed anew at once.
        blurOnSubmit={false}
        onSubmitEditing={props.onSubmit}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[
          { height: parts.input?.h ?? root.h },
          // Inside the input, so that the whole field can be pressed.
          { paddingLeft: side(root.padding, 3), paddingRight: side(root.padding, 1) },
          disabled && styles.disabled,
        ]}
      />
      <View
        style={[
          styles.label,
          { left: parts.label?.x },
          raised ? styles.raised : { height: root.h },
        ]}
      >
        <Text
          aria-hidden
          numberOfLines={1}
          style={[
            { backgroundColor: pageColorOf(theme) },
            textStyle(parts.label?.text, theme),
            boxStyle(parts.label, theme),
            mark !== undefined && { color: mark },
            raised && styles.raisedText,
          ]}
        >
          {label}
        </Text>
      </View>
    </View>
  );
}

const RAISED_LINE = 16;

/**
 * `pointerEvents` lets a press on the label through to the input beneath. `raisedText` has to come
 * last in the label's style list, as its font size and line height replace those of the spec.
 */
const styles = StyleSheet.create({
  label: { position: "absolute", justifyContent: "center", pointerEvents: "none" },
  raised: { top: -RAISED_LINE / 2 },
  raisedText: { fontSize: 12, lineHeight: RAISED_LINE },
  disabled: { opacity: 0.55 },
});
