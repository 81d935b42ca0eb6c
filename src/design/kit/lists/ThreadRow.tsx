import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, side, textStyle } from "../../spec/styles";
import { useMetrics } from "../../spec/useMetrics";
import { useSpec } from "../../spec/useSpec";
import { LARGE_LETTERS, useLargeLetters } from "../../theme/largeLetters";
import { useTheme } from "../../theme/useTheme";
import { innerRing } from "../buttons/innerRing";
import { Pressable } from "../buttons/Pressable";
import type { PressAction } from "../buttons/pressableProps";
import { rippleOf } from "../buttons/rippleOf";
import { SplitLine } from "../page/SplitLine";
import { NeedsTag } from "../status/NeedsTag";
import { UnreadDot } from "../status/statusDots";

export type ThreadRowProps = {
  title: string;
  /** Without it the marks stand at the end of the row. */
  time?: string;
  /** Drawn in a column of its own, so that the marks of all rows line up. */
  status?: ReactNode;
  /** The label of the tag that says the session needs the user. */
  needs?: string;
  needsTone?: "danger";
  unread?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  actions?: readonly PressAction[];
  /** Extra indent on the left. */
  indent?: number;
  selected?: boolean;
  /** Leaves out the page's background, for a list on a sheet. */
  clear?: boolean;
  /** Stands in a group's card, on the same edges as its other rows. */
  card?: boolean;
};

/**
 * A session in a list. When space is short the title is cut, not the marks or the time; under large
 * letters these stand below it.
 */
export function ThreadRow({ title, time, status, needs, selected, ...props }: ThreadRowProps) {
  const theme = useTheme();
  const { rowX } = useMetrics();
  const large = useLargeLetters();
  const spec = useSpec("thread-row");
  const { root, parts } = pick(spec, needs ? "needs" : "default");
  const slot = parts.status ?? pick(spec).parts.status;
  const chosenColor =
    theme.resolve(pick(spec, "pressed", null).root.background) ?? theme.color.fillSubtle;
  return (
    <Pressable
      role="button"
      aria-selected={selected}
      onPress={props.onPress}
      onLongPress={props.onLongPress}
      actions={props.actions}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [
        styles.row,
        innerRing,
        boxStyle(root, theme),
        (props.clear || props.card) && { backgroundColor: "transparent" },
        props.card && { paddingLeft: rowX, paddingRight: rowX },
        { minHeight: root.h },
        props.indent ? { paddingLeft: (side(root.padding, 3) ?? 0) + props.indent } : null,
        (selected || (pressed && theme.skin === "ios")) && { backgroundColor: chosenColor },
      ]}
    >
      <SplitLine
        start={
          <Text numberOfLines={large ? 2 : 1} style={textStyle(parts.title?.text, theme)}>
            {title}
          </Text>
        }
      >
        {needs ? <NeedsTag label={needs} tone={props.needsTone} /> : null}
        {props.unread ? <UnreadDot /> : null}
        {status ? (
          <View style={[styles.slot, { width: slot?.w ?? 16, height: slot?.h ?? 16 }]}>
            {status}
          </View>
        ) : null}
        {time === undefined ? null : (
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[textStyle(parts.time?.text, theme), !large && styles.time]}
          >
            {time}
          </Text>
        )}
      </SplitLine>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  slot: { alignItems: "center", justifyContent: "center" },
  time: { minWidth: 34, textAlign: "right" },
});
