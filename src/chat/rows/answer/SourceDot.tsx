import { StyleSheet, Text, View } from "react-native";
import { boxStyle, type SpecBox, textStyle, useTheme } from "@/design";
import { hostOf } from "./linkNames";

/** A web page's site, as the first letter of its name. */
export function SourceDot({ url, part }: { url: string | undefined; part: SpecBox | undefined }) {
  const theme = useTheme();
  const size = part?.w ?? 16;
  return (
    <View
      style={[
        styles.dot,
        boxStyle(part, theme),
        { width: size, height: size, borderRadius: size / 2 },
      ]}
    >
      <Text
        aria-hidden
        style={[textStyle(part?.text, theme), { color: theme.color.textSecondary }]}
      >
        {[...hostOf(url)][0]?.toUpperCase()}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ dot: { alignItems: "center", justifyContent: "center" } });
