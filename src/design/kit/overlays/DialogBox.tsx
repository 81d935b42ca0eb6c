import type { ReactNode } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { touchSlop } from "../buttons/rippleOf";
import { wrappedText } from "../wrappedText";

type DialogAction = { label: string; onPress: () => void; danger?: boolean };

export type DialogBoxProps = {
  title: string;
  message?: string;
  children?: ReactNode;
  actions: readonly DialogAction[];
};

/** The box of a confirm or prompt dialog. The caller supplies the overlay around it. */
export function DialogBox({ title, message, children, actions }: DialogBoxProps) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("alert"), "destructive");
  const { button } = parts;
  return (
    <View
      role="alertdialog"
      aria-label={title}
      style={[styles.box, boxStyle(root, theme, { size: "w" })]}
    >
      <ScrollView bounces={false} style={styles.texts}>
        <Text style={textStyle(parts.title?.text, theme)}>{title}</Text>
        {message ? (
          <Text
            style={[
              wrappedText,
              boxStyle({ margin: parts.body?.margin }, theme, { margin: true }),
              textStyle(parts.body?.text, theme),
            ]}
          >
            {message}
          </Text>
        ) : null}
      </ScrollView>
      {children}
      <View style={[styles.actions, boxStyle({ gap: button?.gap }, theme)]}>
        {actions.map(({ label, onPress, danger }) => (
          <Pressable
            key={label}
            role="button"
            onPress={onPress}
            hitSlop={touchSlop(theme, { h: button?.h })}
            style={({ pressed }) => [
              styles.action,
              boxStyle(button, theme, { size: "h" }),
              pressed && { backgroundColor: theme.color.fillSubtle },
            ]}
          >
            <Text
              style={[textStyle(button?.text, theme), danger && { color: theme.color.dangerText }]}
            >
              {label}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: "100%", flexShrink: 1 },
  // Above the keyboard, or with large letters, they may not all fit; field and buttons always do.
  texts: { flexGrow: 0, flexShrink: 1 },
  actions: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", marginTop: 16 },
  action: { alignItems: "center", justifyContent: "center" },
});
