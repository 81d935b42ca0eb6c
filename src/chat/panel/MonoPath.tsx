import { useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useLettersWidth, useTheme } from "@/design";
import { midCut } from "@/timeline/text/midCut";

type Props = { path: string; size?: number };

/** How wide a letter of the monospaced fonts is, as a share of its height. */
const LETTER = 0.602;

/** A path on one line. If it is too long its middle gives way: folder and name say the most. */
export function MonoPath({ path, size = 13.5 }: Props) {
  const { color, fonts } = useTheme();
  const [width, setWidth] = useState<number>();
  const letter = useLettersWidth(size * LETTER);
  const columns = width === undefined ? path.length : Math.floor(width / letter);
  return (
    <View style={styles.line} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <Text
        numberOfLines={1}
        aria-label={path}
        style={[styles.path, { color: color.textPrimary, fontFamily: fonts.mono, fontSize: size }]}
      >
        {midCut(path, columns)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  // Phones make it as high as its row.
  line: { flexGrow: 1, flexShrink: 1, minWidth: 0, justifyContent: "center" },
  // A line as high as the font says cuts off an underscore.
  path: { lineHeight: 20 },
});
