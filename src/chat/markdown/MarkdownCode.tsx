import { StyleSheet, Text, View } from "react-native";
import { LongText } from "@/design";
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
      <LongText selectable style={drawing.code}>
        {code.text}
      </LongText>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: 10 },
  language: { marginBottom: 4 },
});
