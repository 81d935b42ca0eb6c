/*
 * Stacks rows in one box, with an optional heading line above and a footer below. `Group` reduces
 * its children to elements and puts a separator before each but the first; `separator` looks at
 * the props of the row beneath to find the left edge. `GroupLabel` draws the heading and, when
 * there is something to show at its end, splits the line between the two.
 */
import { Children, Fragment, isValidElement, type ReactNode } from "react";
import { StyleSheet, Text, View, type ViewStyle } from "react-native";
import type { SpecBox } from "../../spec/specBox";
import type { VariantOf } from "../../spec/specNames";
import { boxStyle, pick, side, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { groupTrailingLook } from "../../theme/skinLooks";
import type { Theme } from "../../theme/theme";
import { useTheme } from "../../theme/useTheme";
import { SplitLine } from "../page/SplitLine";
import { wrappedText } from "../wrappedText";
import { type GroupAction, GroupActionButton } from "./GroupActionButton";

export type GroupProps = {
  /** A text, or a node of texts. */
  label?: ReactNode;
  /** Shown after the label, and only with one. A text or number is drawn as a muted count. */
  trailing?: ReactNode;
  /**
   * Drawn on the label's line, so it needs a `label` to show.
   */
  action?: GroupAction;
  footer?: ReactNode;
  children?: ReactNode;
  variant?: "card" | "plain";
  /** Leaves out margin and padding, for a parent that has its own. */
  bare?: boolean;
};

/** Rows that belong together, with a label above and a note below. */
export function Group({ label, children, footer, variant = "card", bare, ...props }: GroupProps) {
  const theme = useTheme();
  const spec = useSpec("list-group");
  const { root, parts } = pick(spec, variant, "card");
  // Used here only to place the separators, so its variant has to fit the rows passed in.
  const row = pick(useSpec("list-row"), variant === "plain" ? "plain" : "default");
  const foot = pick(spec, "footer", null).parts.foot ?? parts.foot;
  // `toArray` flattens arrays, drops null and booleans and gives each element a key; the filter
  // then drops bare texts. A fragment stays one child, so rows inside it get no separators between
  // them, and a component around a row must itself carry `icon` and `iconSlot` to be measured.
  const rows = Children.toArray(children).filter((child) => isValidElement<RowLike>(child));
  return (
    <View style={boxStyle(root, theme, { margin: !bare, padding: !bare })}>
      {label ? <GroupLabel {...props} label={label} box={parts.label} /> : null}
      <View style={[boxStyle(parts.rows, theme), variant === "card" && styles.clipped]}>
        {rows.map((child, index) => (
          <Fragment key={child.key}>
            {index > 0 && parts.separator ? (
              <View style={separator(theme, parts.separator, row, child.props)} />
            ) : null}
            {child}
          </Fragment>
        ))}
      </View>
      {footer ? (
        <View style={boxStyle(foot, theme)}>
          <Text style={[textStyle(foot?.text, theme), wrappedText]}>{footer}</Text>
        </View>
      ) : null}
    </View>
  );
}

/** Rows in a place that already has label and margins. */
export const RowGroup = ({ children }: { children?: ReactNode }) => <Group bare>{children}</Group>;

type LabelProps = Pick<GroupProps, "label" | "trailing" | "action"> & { box?: SpecBox };

/** The page's title is the first level. */
const HEADING = { role: "heading", "aria-level": 2 } as const;

function GroupLabel({ label, trailing, action, box }: LabelProps) {
  const theme = useTheme();
  const look = groupTrailingLook(theme);
  const text = textStyle(box?.text, theme);
  // Tests for absence, not truthiness, so that a count of 0 is still shown.
  const hasEnd = action || (trailing !== undefined && trailing !== null && trailing !== false);
  // Without an end the label may wrap; beside one it is held to a single line.
  if (!hasEnd) {
    return (
      <View style={boxStyle(box, theme)}>
        <Text {...HEADING} style={text}>
          {label}
        </Text>
      </View>
    );
  }
  // React Native allows text only inside a `Text`, so these are wrapped; a node brings its own.
  const isText = typeof trailing === "string" || typeof trailing === "number";
  return (
    <View style={[styles.label, boxStyle(box, theme)]}>
      <SplitLine
        start={
          <Text {...HEADING} numberOfLines={1} style={text}>
            {label}
          </Text>
        }
      >
        <View style={styles.end}>
          {isText ? (
            <Text numberOfLines={1} style={{ fontSize: look.countSize, color: look.countColor }}>
              {trailing}
            </Text>
          ) : (
            trailing
          )}
          {action ? <GroupActionButton {...action} /> : null}
        </View>
      </SplitLine>
    </View>
  );
}

/** What a separator reads of the row below it. */
type RowLike = { icon?: ReactNode; iconSlot?: number };

/** Begins where the text of the row below begins. */
function separator(
  theme: Theme,
  box: SpecBox,
  row: VariantOf<"list-row">,
  below: RowLike,
): ViewStyle {
  // Only a slot wider than the usual icon moves the line: 30 against 22 adds 8, while a narrower
  // or absent one adds 0.
  const widened = Math.max(0, (below.iconSlot ?? 0) - (row.parts.icon?.w ?? 22));
  // Side 3 is the left one: without an icon the text begins at the row's padding.
  return {
    height: StyleSheet.hairlineWidth,
    marginLeft: below.icon ? (box.left ?? 56) + widened : (side(row.root.padding, 3) ?? 18),
    marginRight: box.right,
    backgroundColor: theme.resolve(box.background) ?? theme.color.separator,
  };
}

const styles = StyleSheet.create({
  clipped: { overflow: "hidden" },
  label: { flexDirection: "row", alignItems: "center" },
  end: {
    flexDirection: "row",
    alignItems: "center",
    marginLeft: "auto",
    paddingLeft: 8,
    gap: 12,
  },
});
