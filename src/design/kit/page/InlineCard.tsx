import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { NamedGroup } from "../buttons/NamedGroup";
import { Unfolding } from "./Unfolding";

export type InlineCardProps = {
  /** What it asks, in one line: it tells a screen reader's user what the buttons answer. */
  name: string | undefined;
  title: ReactNode;
  command?: string;
  /** Shown before the command, such as a shell's "$". */
  commandPrefix?: string;
  /** How much of the command shows until it is unfolded. */
  commandLines?: number;
  body?: ReactNode;
  /** The buttons. */
  children?: ReactNode;
  footer?: ReactNode;
  /** With the space around it that cards have between messages. */
  spaced?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A card among messages that asks for a decision. */
export function InlineCard({ title, command, commandPrefix, body, ...props }: InlineCardProps) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("inline-card"), "approval");
  const approval = pick(useSpec("run-approval")).parts;
  const code = parts.command?.text && { ...parts.command.text, mono: true };
  return (
    <NamedGroup
      name={props.name}
      style={[boxStyle(root, theme, { margin: props.spaced }), props.style]}
    >
      {typeof title === "string" ? (
        <Text
          style={[
            styles.title,
            { color: theme.color.textHeading },
            textStyle(approval.question?.text, theme),
          ]}
        >
          {title}
        </Text>
      ) : (
        title
      )}
      {command ? (
        <Unfolding
          lines={props.commandLines ?? 1}
          look={code}
          isCommand
          prefix={
            commandPrefix ? (
              <Text
                style={[
                  styles.prefix,
                  textStyle(code, theme),
                  { color: theme.color.textQuaternary },
                ]}
              >
                {commandPrefix}
              </Text>
            ) : null
          }
          style={[
            styles.row,
            { gap: theme.space(2), backgroundColor: theme.color.canvas },
            boxStyle(parts.command, theme, { margin: true }),
          ]}
        >
          {command}
        </Unfolding>
      ) : null}
      {body}
      {props.children ? (
        <View style={[styles.row, styles.actions, boxStyle({ gap: parts.actions?.gap }, theme)]}>
          {props.children}
        </View>
      ) : null}
      {props.footer ? (
        <View
          style={[styles.footer, boxStyle(approval.foot, theme, { margin: true, padding: false })]}
        >
          {props.footer}
        </View>
      ) : null}
    </NamedGroup>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 15, fontWeight: "600" },
  row: { flexDirection: "row" },
  prefix: { alignSelf: "flex-start" },
  // Buttons that don't fill the row sit on the right, near the thumb.
  actions: { justifyContent: "flex-end", flexWrap: "wrap" },
  footer: { flexDirection: "row", justifyContent: "center", marginTop: 4 },
});
