import { StyleSheet, Text } from "react-native";
import { pick, textStyle, useSpec, useTheme } from "@/design";

/** In the middle of the header. */
export function ChatTitle({ title }: { title: string }) {
  const theme = useTheme();
  const look = pick(useSpec("title-pill")).parts.title?.text;
  return (
    <Text
      role="heading"
      aria-level={1}
      numberOfLines={1}
      style={[styles.title, textStyle(look, theme)]}
    >
      {title}
    </Text>
  );
}

// Between two buttons of a narrow phone.
const styles = StyleSheet.create({ title: { maxWidth: 220 } });
