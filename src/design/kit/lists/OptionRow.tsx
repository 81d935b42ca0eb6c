/*
 * Draws a choice as a radio for screen readers, with a title, an optional second line and room for
 * a node at either end. The ios skin marks the selected row with a check at the end, any other
 * skin with a radio at the start. The row holds no state: `selected` comes from the parent, and a
 * press only calls `onPress`.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Check } from "../../icons/glyphs";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { innerRing } from "../buttons/innerRing";
import { Pressable } from "../buttons/Pressable";
import { rippleOf } from "../buttons/rippleOf";
import { Radio } from "../fields/Radio";
import { wrappedText } from "../wrappedText";

export type OptionRowProps = {
  title: string;
  sub?: string;
  selected: boolean;
  onPress?: () => void;
  leading?: ReactNode;
  trailing?: ReactNode;
  disabled?: boolean;
};

/** One option in a single-choice list. */
export function OptionRow({ title, sub, selected, onPress, disabled, ...props }: OptionRowProps) {
  const { leading, trailing } = props;
  const theme = useTheme();
  const spec = useSpec("option-list");
  const { root, parts } = pick(spec, selected ? "selected" : "default", "selected");
  // Only the least height is taken from the list row, so a second line can make the row taller.
  const row = pick(useSpec("list-row")).root;
  const ios = theme.skin === "ios";
  // Read from the selected look whatever the row's state: in ios an unselected row keeps an empty
  // slot as wide as the check, and its texts don't shift on selection.
  const check = pick(spec, "selected").parts.check?.icon;
  const checkSize = check?.size ?? 18;
  // The second line may say why the choice can't be made.
  const faded = disabled && styles.faded;
  // The name joins both lines, as "Title, sub", because a label replaces the texts inside for a
  // screen reader.
  return (
    <Pressable
      role="radio"
      aria-label={sub ? `${title}, ${sub}` : title}
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [
        styles.row,
        innerRing,
        boxStyle({ padding: root.padding, gap: root.gap }, theme),
        { minHeight: row.h },
        pressed && { backgroundColor: theme.color.fillSubtle },
      ]}
    >
      {ios ? null : (
        <View style={faded}>
          <Radio selected={selected} />
        </View>
      )}
      {leading ? <View style={faded}>{leading}</View> : null}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[textStyle(parts.title?.text, theme), faded]}>
          {title}
        </Text>
        {sub ? <Text style={[wrappedText, textStyle(parts.sub?.text, theme)]}>{sub}</Text> : null}
      </View>
      {trailing ? <View style={faded}>{trailing}</View> : null}
      {ios ? (
        <View style={{ width: checkSize }}>
          {selected ? (
            <Check size={checkSize} color={theme.resolve(check?.color) ?? theme.color.accentText} />
          ) : null}
        </View>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  texts: { flex: 1, gap: 2 },
  faded: { opacity: 0.45 },
});
