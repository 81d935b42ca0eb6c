import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Button, boxStyle, pick, textStyle, useSpec, useTheme } from "@/design";
import { outlined } from "./outlined";

export type RuntimeNoteProps = {
  icon: ReactNode;
  title: string;
  body?: string;
  action?: { label: string; onPress: () => void };
};

/** A note on the state of the computer that the agent works on. */
export function RuntimeNote({ icon, title, body, action }: RuntimeNoteProps) {
  const theme = useTheme();
  const { color } = theme;
  const spec = useSpec("chat-extras");
  const { parts } = pick(spec, "rt-note-warn");
  const { button } = pick(useSpec("preview-card")).parts;
  return (
    <View style={[styles.note, outlined(pick(spec, "rt-note").root, theme)]}>
      <View style={[styles.icon, { width: parts.icon?.w, height: parts.title?.text?.lineHeight }]}>
        {icon}
      </View>
      <View style={[styles.column, boxStyle({ gap: parts.text?.gap }, theme)]}>
        <Text
          style={[
            textStyle(parts.title?.text, theme),
            { color: color.textHeading },
            !body && styles.alone,
          ]}
        >
          {title}
        </Text>
        {body ? (
          <Text style={[textStyle(parts.text?.text, theme), { color: color.textTertiary }]}>
            {body}
          </Text>
        ) : null}
      </View>
      {action ? (
        <Button
          variant="secondary"
          title={action.label}
          onPress={action.onPress}
          style={boxStyle({ h: button?.h, padding: [0, 16, 0, 16] }, theme, { size: "h" })}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  note: { flexDirection: "row", alignItems: "flex-start" },
  icon: { alignItems: "center", justifyContent: "center" },
  column: { flex: 1 },
  alone: { fontWeight: "400" },
});
