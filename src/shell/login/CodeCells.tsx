import { useEffect, useRef, useState } from "react";
import { StyleSheet, Text, TextInput, View } from "react-native";
import { useReduceMotion } from "@/common/gestures/useReduceMotion";
import { boxStyle, pick, useShellSpec, useSpec, useTheme } from "@/design";
import { CODE_LEN, codeDigits } from "@/services/signin/clerk/emailCode";
import { ComeIn } from "./ComeIn";
import { accentOf, innerRing } from "./loginColors";

type Props = {
  /** The digits. */
  value: string;
  onChange: (digits: string) => void;
  invalid: boolean;
  disabled: boolean;
  label: string;
};

/** A cell for each digit of the code, and over them one invisible input. */
export function CodeCells({ value, onChange, invalid, disabled, label }: Props) {
  const theme = useTheme();
  const { code } = useShellSpec().login;
  const { root } = pick(useSpec("login-field"), "field");
  const still = useReduceMotion();
  const input = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);

  // A refused code can be typed anew at once.
  useEffect(() => {
    if (invalid && !disabled) input.current?.focus();
  }, [invalid, disabled]);

  const accent = accentOf(theme);
  const active = Math.min(value.length, CODE_LEN - 1);
  const cells = Array.from({ length: CODE_LEN }, (_, position) => {
    const digit = value[position];
    const marked = focused && position === active;
    const ring = invalid
      ? innerRing(1, theme.color.dangerText)
      : marked && innerRing(code.activeLine, accent);
    return (
      <View
        // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its position
        key={position}
        aria-hidden
        style={[
          styles.cell,
          boxStyle(root, theme, { padding: false, size: "h" }),
          { borderRadius: code.radius },
          ring && { boxShadow: ring },
        ]}
      >
        {digit ? (
          <Digit key={digit} still={still}>
            {digit}
          </Digit>
        ) : (
          marked && <Caret color={accent} w={code.caretW} h={code.caretH} />
        )}
      </View>
    );
  });

  return (
    <View style={[styles.row, { gap: code.gap }, disabled && styles.disabled]}>
      {cells}
      <TextInput
        ref={input}
        aria-label={label}
        value={value}
        // No limit to its length: a pasted "123 456" would lose its last digit.
        onChangeText={(text) => onChange(codeDigits(text))}
        editable={!disabled}
        autoFocus
        keyboardType="number-pad"
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        // Nearly all of it is transparent already. What would hide its caret or menu also forbids to paste.
        selectionHandleColor="transparent"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        // As high as the cells, or a press beside the tiny line would put the caret before it.
        style={[styles.input, { lineHeight: root.h }]}
      />
    </View>
  );
}

function Digit({ still, children }: { still: boolean; children: string }) {
  const { color } = useTheme();
  const { code } = useShellSpec().login;
  const text = (
    <Text
      style={[
        styles.digit,
        { fontSize: code.size, fontWeight: code.weight, color: color.textHeading },
      ]}
    >
      {children}
    </Text>
  );
  return still ? text : <ComeIn entrance="digit">{text}</ComeIn>;
}

const BLINK_MS = 500;

function Caret({ color, w, h }: { color: string; w: number; h: number }) {
  const [shown, setShown] = useState(true);
  useEffect(() => {
    const timer = setInterval(() => setShown((before) => !before), BLINK_MS);
    return () => clearInterval(timer);
  }, []);
  return <View style={{ width: w, height: h, backgroundColor: color, opacity: shown ? 1 : 0 }} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: "row" },
  disabled: { opacity: 0.55 },
  cell: { flex: 1, alignItems: "center", justifyContent: "center" },
  digit: { fontVariant: ["tabular-nums"] },
  input: {
    position: "absolute",
    inset: 0,
    padding: 0,
    // iOS gives no touches to a fully transparent view, so a press wouldn't bring the keyboard back.
    opacity: 0.02,
    color: "transparent",
    fontSize: 1,
  },
});
