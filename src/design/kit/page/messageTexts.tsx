import { View } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { LongText } from "./LongText";

/** What a person wrote. */
export function UserBubble({ children }: { children: string }) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("message"), "user");
  return (
    <View
      style={[
        { alignSelf: "flex-end", maxWidth: "82%", backgroundColor: theme.color.bubble },
        boxStyle(root, theme, { margin: true }),
      ]}
    >
      <LongText style={textStyle(root.text ?? parts.text?.text, theme)}>{children}</LongText>
    </View>
  );
}

/** What an agent wrote. */
export function AgentText({ children }: { children: string }) {
  const theme = useTheme();
  const { margin, text } = pick(useSpec("message"), "agent").root;
  return (
    <View style={boxStyle({ margin }, theme, { margin: true })}>
      <LongText style={textStyle(text, theme)}>{children}</LongText>
    </View>
  );
}
