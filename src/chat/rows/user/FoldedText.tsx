import { Platform, StyleSheet, Text, useWindowDimensions, View } from "react-native";
import { LongText, pick, textStyle, useSpec, useTheme } from "@/design";
import { USER_MSG_FOLD, type UserFold } from "./userText";

type Props = {
  text: string;
  fold: UserFold;
  folded: boolean;
  /** Called once with the number of laid-out lines, when that decides whether the text folds. */
  onLines?: (count: number) => void;
};

/**
 * A message as far as it is shown. Cut off by height: a limit of lines would add an "…" of its own
 * in the browser.
 */
export function FoldedText({ text, fold, folded, onLines }: Props) {
  const theme = useTheme();
  const { fontScale } = useWindowDimensions();
  const look = pick(useSpec("user-message")).parts.bubble?.text;
  const style = textStyle(look, theme);
  const lineHeight = (look?.lineHeight ?? 22.4) * fontScale;
  const lines = folded ? fold.keepLines : onLines ? USER_MSG_FOLD.over : undefined;
  return (
    <>
      <View style={lines !== undefined && [styles.cut, { maxHeight: lines * lineHeight }]}>
        <LongText
          style={style}
          // An iPhone would paint the hidden lines too, and Android half a line: it enlarges large letters less.
          numberOfLines={folded && Platform.OS !== "web" ? fold.keepLines : undefined}
          ellipsizeMode="clip"
          onLayout={
            onLines &&
            (({ nativeEvent }) => onLines(Math.round(nativeEvent.layout.height / lineHeight)))
          }
        >
          {folded ? fold.shown : text}
        </LongText>
      </View>
      {folded ? <Text style={[style, { color: theme.color.textTertiary }]}>…</Text> : null}
    </>
  );
}

const styles = StyleSheet.create({ cut: { overflow: "hidden" } });
