/*
 * Shows a row of choices with the selected one marked, as a radio group for screen readers. The
 * parent owns the choice: a press reports the segment's value, and the look changes when `value`
 * comes back. The skin splits the drawing: in ios a selected thumb lies in a padded track,
 * otherwise `joined` gives each segment its own corners and divider.
 */
import { StyleSheet, Text, View, type ViewStyle } from "react-native";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import type { SpecBox } from "../../spec/specBox";
import type { VariantOf } from "../../spec/specNames";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { LARGE_LETTERS } from "../../theme/largeLetters";
import type { Theme } from "../../theme/theme";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { rippleOf, touchSlop } from "../buttons/rippleOf";

export type Segment<Value extends string> = { value: Value; label: string; icon?: IconName };

export type SegmentedControlProps<Value extends string> = {
  /**
   * Values must differ within a list: each is the React key of its segment and decides whether it
   * is selected.
   */
  items: readonly Segment<Value>[];
  /** None while nothing has been chosen. */
  value?: Value;
  /**
   * Called for a press on the selected segment too; nothing here compares the two values.
   */
  onChange: (value: Value) => void;
  /** Without it the segments share the row. */
  itemWidth?: number;
  /** For screen readers; never shown. */
  label?: string;
  /** Marks a control in the header bar. It changes nothing, as the system's glass is never used. */
  navBar?: boolean;
};

export function SegmentedControl<Value extends string>(props: SegmentedControlProps<Value>) {
  const { items, value, onChange, itemWidth, label } = props;
  const theme = useTheme();
  const variant = pick(useSpec("segmented"));
  const ios = theme.skin === "ios";
  // Set after the spec's box so that it wins, and also passed on to work out the touch area. In
  // ios the padding of 2 above and below comes off it: 36 leaves a segment at most 32.
  const height = variant.root.h ?? 36;
  return (
    <View
      role="radiogroup"
      aria-label={label}
      style={[
        styles.row,
        boxStyle(ios ? variant.parts.track : variant.root, theme, { padding: false }),
        { height },
        ios && { padding: 2, backgroundColor: theme.glass?.segmentTrack },
      ]}
    >
      {items.map((item, index) => {
        const selected = item.value === value;
        const text = textStyle(variant.parts.label?.text, theme);
        const selectedColor = theme.glass?.segmentLabel ?? theme.color.textPrimary;
        const color = selected ? selectedColor : text.color;
        return (
          <Pressable
            key={item.value}
            role="radio"
            aria-label={item.label}
            aria-checked={selected}
            onPress={() => onChange(item.value)}
            ripple={rippleOf(theme)}
            hitSlop={touchSlop(theme, { h: height })}
            style={[
              styles.segment,
              itemWidth === undefined ? styles.share : { width: itemWidth },
              ios
                ? selected && boxStyle(variant.parts.thumb, theme)
                : joined(theme, variant, selected, { first: !index, last: !items[index + 1] }),
              // Equal shares keep labels apart by themselves; a long one needs the room.
              itemWidth === undefined && styles.label,
            ]}
          >
            {item.icon ? (
              <Icon name={item.icon} size={17} color={String(color)} />
            ) : (
              <Text
                numberOfLines={1}
                maxFontSizeMultiplier={LARGE_LETTERS}
                style={[text, selected && { color: selectedColor, fontWeight: "600" }]}
              >
                {item.label}
              </Text>
            )}
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * In the android skin the segments touch. The outer ones round their own corners: clipping them in
 * the row would clip their touch area too.
 */
function joined(
  theme: Theme,
  { root, parts }: VariantOf<"segmented">,
  selected: boolean,
  place: { first: boolean; last: boolean },
): ViewStyle {
  const border = typeof root.borderWidth === "number" ? root.borderWidth : 0;
  // The row's border lies outside the segments, so their corners need the smaller inner radius: 10
  // with a border of 1 gives 9. A radius that isn't a number leaves them square.
  const radius = typeof root.radius === "number" ? root.radius - border : 0;
  // A single segment is both first and last and gets all four corners; one in the middle gets
  // none.
  const start = place.first ? radius : 0;
  const end = place.last ? radius : 0;
  // Later entries win: the selected look goes over the item's, and divider and corners go over
  // both. The first segment has no divider, so three segments have two.
  return {
    ...boxStyle(parts.item, theme),
    ...(selected ? boxStyle(parts.selected, theme) : null),
    borderLeftWidth: place.first ? 0 : 1,
    borderLeftColor: dividerColor(theme, root),
    borderTopLeftRadius: start,
    borderBottomLeftRadius: start,
    borderTopRightRadius: end,
    borderBottomRightRadius: end,
  };
}

function dividerColor({ resolve, m3 }: Theme, { borderColor }: SpecBox) {
  // With a list of colours the first one counts; if it resolves to nothing, the outline colour of
  // `m3` steps in.
  const color = Array.isArray(borderColor) ? borderColor[0] : borderColor;
  return resolve(color) ?? m3?.outline;
}

const styles = StyleSheet.create({
  row: { flexDirection: "row" },
  segment: { alignItems: "center", justifyContent: "center", overflow: "hidden" },
  share: { flex: 1 },
  label: { paddingLeft: 8, paddingRight: 8 },
});
