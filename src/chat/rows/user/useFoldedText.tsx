import { useState } from "react";
import { Platform, StyleSheet, Text, useWindowDimensions, View } from "react-native";
import { FoldButton, LongText, pick, textStyle, useSpec, useTheme } from "@/design";
import { USER_MSG_FOLD, type UserFold, userFold } from "./userText";

/** A message as far as it is shown, and the button that unfolds it, if it is long. */
export function useFoldedText(text: string) {
  const [unfolded, setUnfolded] = useState(false);
  const [lineCount, setLineCount] = useState<number>();
  const fold = userFold(text, lineCount);
  const { long } = fold;
  return {
    shownText: (
      <FoldedText
        text={text}
        fold={fold}
        folded={long && !unfolded}
        onLines={lineCount === undefined && !long ? setLineCount : undefined}
      />
    ),
    foldButton: long && <FoldButton unfolded={unfolded} onPress={() => setUnfolded(!unfolded)} />,
  };
}

type Props = {
  text: string;
  fold: UserFold;
  folded: boolean;
  /** Called once with the number of laid-out lines, when that decides whether the text folds. */
  onLines?: (count: number) => void;
};

/** Cut off by height: a limit of lines would add an "…" of its own in the browser. */
function FoldedText({ text, fold, folded, onLines }: Props) {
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
