import { Text, View } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";

/** What an agent wrote. */
export function AgentText({ children }: { children: string }) {
  const theme = useTheme();
  const { margin, text } = pick(useSpec("message"), "agent").root;
  return (
    <View style={boxStyle({ margin }, theme, { margin: true })}>
      <Text style={textStyle(text, theme)}>{children}</Text>
    </View>
  );
}
