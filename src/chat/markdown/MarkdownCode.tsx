import { StyleSheet, Text, View } from "react-native";
import { textPieces } from "../parts/textPieces";
import type { Drawing } from "./drawing";
import type { CodeNode } from "./nodes";

export function MarkdownCode({ code, drawing }: { code: CodeNode; drawing: Drawing }) {
  const { color } = drawing.theme;
  return (
    <View style={[styles.box, { backgroundColor: color.inset, borderRadius: drawing.codeRadius }]}>
      {code.lang !== "" && (
        <Text style={[drawing.label, styles.language, { color: color.textTertiary }]}>
          {code.lang}
        </Text>
      )}
      {textPieces(code.text).map((piece, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: A growing text only gets further pieces.
        <Text key={at} selectable style={drawing.code}>
          {piece}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: 10 },
  language: { marginBottom: 4 },
});
