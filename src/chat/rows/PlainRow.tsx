import { memo } from "react";
import { StyleSheet, Text } from "react-native";
import { pick, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { oneLine } from "./parts/oneLine";
import { plainText } from "./plainText";
import type { PlainRowProps } from "./rowProps";

export const PlainRow = memo(function PlainRow({ row }: PlainRowProps) {
  const theme = useTheme();
  const text = oneLine(plainText(row, useT()));
  const look = pick(useSpec("run-narration")).parts.text?.text;
  if (!text) return null;
  return (
    <Text numberOfLines={3} style={[styles.text, textStyle(look, theme)]}>
      {text}
    </Text>
  );
});

const styles = StyleSheet.create({ text: { marginVertical: 8 } });
