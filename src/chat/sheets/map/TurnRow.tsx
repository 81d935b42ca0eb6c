import { memo } from "react";
import { StyleSheet, Text } from "react-native";
import { LARGE_LETTERS, Pressable, rippleOf, useMetrics, useTheme } from "@/design";
import { pressedBg } from "../../parts/pressedBg";

/** The height of a row. */
export const TURN_ROW = 48;

type Props = {
  /** Counted from 1. */
  number: number;
  text: string;
  selected: boolean;
  /** Gets the turn's index. */
  onPick: (index: number) => void;
};

export const TurnRow = memo(function TurnRow({ number, text, selected, onPick }: Props) {
  const theme = useTheme();
  const { color, type } = theme;
  const { rowX } = useMetrics();
  return (
    <Pressable
      role="button"
      aria-selected={selected}
      onPress={() => onPick(number - 1)}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [styles.row, { paddingHorizontal: rowX }, pressedBg(theme, pressed)]}
    >
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[
          type.alertBody,
          { color: color.textPrimary },
          selected && { color: color.accentText, fontWeight: "500" },
        ]}
      >
        {number} · {text}
      </Text>
    </Pressable>
  );
});

const styles = StyleSheet.create({ row: { height: TURN_ROW, justifyContent: "center" } });
