import { type ReactNode, useContext, useState } from "react";
import {
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from "react-native";
import { closedUp, HIDDEN_IN_PROSE, UNKNOWN } from "@/core/invisible";
import type { SpecText } from "../../spec/specBox";
import { textStyle } from "../../spec/styles";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { rippleOf } from "../buttons/rippleOf";
import { Command } from "./Command";
import { FoldButton } from "./FoldButton";
import { LongText } from "./LongText";
import { OpeningCtx } from "./opening";

export type UnfoldingProps = {
  children: string;
  /** How much of the text shows at first. */
  lines: number;
  look: SpecText | undefined;
  isCommand?: boolean;
  /** Stands before the text, such as a shell's "$". */
  prefix?: ReactNode;
  /** The box around the text. */
  style?: StyleProp<ViewStyle>;
};

/**
 * A box with the beginning of a text. Where that isn't all, a tap or the button beneath shows the
 * whole text, and folds it again.
 */
export function Unfolding({ children: text, lines, look, prefix, ...props }: UnfoldingProps) {
  const theme = useTheme();
  const { fontScale } = useWindowDimensions();
  const open = useContext(OpeningCtx);
  const [whole, setWhole] = useState(false);
  const [longest, setLongest] = useState<string>();
  const lineHeight = (look?.lineHeight ?? (look?.size ?? 16) * 1.5) * fontScale;
  const most = lines * lineHeight;
  const isLong = longest === text || text.split("\n").length > lines;
  // Else empty lines could push the rest out of the few that show.
  const shown = isLong && !whole ? closedUp(text, "\n") : text;
  const content = (
    <>
      {prefix}
      {/* Cut off by height at first: only a text that is laid out whole tells how long it is. */}
      <View style={[styles.text, !isLong && { maxHeight: most, overflow: "hidden" }]}>
        <LongText
          numberOfLines={isLong && !whole ? lines : undefined}
          onLayout={({ nativeEvent }) => {
            // Not by half a line: Android enlarges large letters less, and its lines with them.
            if (nativeEvent.layout.height > most + lineHeight / 8) setLongest(text);
          }}
          style={textStyle({ ...look, lineHeight: lineHeight / fontScale }, theme)}
          draw={(piece) =>
            props.isCommand ? <Command>{piece}</Command> : piece.replace(HIDDEN_IN_PROSE, UNKNOWN)
          }
        >
          {shown}
        </LongText>
      </View>
    </>
  );
  if (!isLong) return <View style={props.style}>{content}</View>;
  const fold = () => setWhole(!whole);
  return (
    <View>
      <Pressable
        role="button"
        aria-expanded={whole}
        onPress={() => open(fold)}
        ripple={rippleOf(theme)}
        style={props.style}
      >
        {content}
      </Pressable>
      <View style={styles.foot}>
        <FoldButton unfolded={whole} onPress={fold} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  text: { flexGrow: 1, flexShrink: 1, minWidth: 0 },
  foot: { flexDirection: "row" },
});
