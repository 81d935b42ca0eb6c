import type { ReactNode } from "react";
import { Platform, Text, type TextProps, View } from "react-native";
import { useThemeSettings } from "../../theme/ThemeProvider";
import { cutIntoPieces } from "./cutIntoPieces";

/**
 * The pieces in which a text of any length is drawn, each by a `<Text>` of its own. An iPhone paints a
 * `<Text>` as one picture, which stays empty, or ends the app, if it is too high. Elsewhere a text
 * stays whole, since nobody can mark words across two of them.
 */
export const textPieces = (text: string, fontScale: number): readonly string[] =>
  Platform.OS === "ios" ? cutIntoPieces(text, fontScale) : [text];

type Props = TextProps & {
  children: string;
  /** What stands for a piece of the text, if not the piece itself. */
  draw?: (piece: string) => ReactNode;
};

/** A text that may be longer than any screen, such as a log that somebody has pasted. */
export function LongText({ children: text, draw, onLayout, ...props }: Props) {
  const { fontScale } = useThemeSettings();
  const pieces = props.numberOfLines ? [text] : textPieces(text, fontScale);
  return (
    <View onLayout={onLayout}>
      {pieces.map((piece, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: A growing text only gets further pieces.
        <Text key={at} {...props}>
          {draw ? draw(piece) : piece}
        </Text>
      ))}
    </View>
  );
}
