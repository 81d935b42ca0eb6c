import { useContext } from "react";
import { StyleSheet, Text } from "react-native";
import { useT } from "@/i18n/useT";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { rippleOf, touchSlop } from "../buttons/rippleOf";
import { OpeningCtx } from "./opening";

/** Stands beneath a text that is cut, and shows the rest of it or hides that again. */
export function FoldButton({ unfolded, onPress }: { unfolded: boolean; onPress: () => void }) {
  const theme = useTheme();
  const { t } = useT();
  const open = useContext(OpeningCtx);
  const { button } = pick(useSpec("user-message"), "more").parts;
  return (
    <Pressable
      role="button"
      aria-expanded={unfolded}
      // Folding needs no `open`: what lies below the text, as this button does, a list keeps in place by itself.
      onPress={unfolded ? onPress : () => open(onPress)}
      ripple={rippleOf(theme)}
      hitSlop={touchSlop(theme, { h: button?.h })}
      style={({ pressed }) => [
        styles.button,
        boxStyle(button, theme, { size: "h" }),
        pressed && theme.skin === "ios" && { backgroundColor: theme.color.fillSubtle },
      ]}
    >
      <Text style={textStyle(button?.text, theme)}>
        {unfolded ? t("Show less") : t("Show more")}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({ button: { justifyContent: "center" } });
