import { Children, Fragment, isValidElement, type ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { pick, useMetrics, useSpec, useTheme } from "@/design";

type Props = {
  /** Without the space above it: at the top of a page, or under a heading. */
  first?: boolean;
  /** Makes it a radio group of that name. */
  label?: string;
  children: ReactNode;
};

export function MsCard({ first, label, children }: Props) {
  const { color, resolve, skin, space } = useTheme();
  const { cardRadius, rowX } = useMetrics();
  const { rows } = pick(useSpec("list-group"), "card").parts;
  // The ios skin's sheets have the colour of its cards.
  const backgroundColor = skin === "ios" ? color.fill : resolve(rows?.background);
  const line = [styles.line, { marginHorizontal: rowX, backgroundColor: color.separator }];
  return (
    <View
      role={label ? "radiogroup" : undefined}
      aria-label={label}
      style={[
        styles.card,
        { backgroundColor, borderRadius: cardRadius, marginTop: first ? 0 : space(4) },
      ]}
    >
      {Children.toArray(children)
        .filter((child) => isValidElement(child))
        .map((child, index) => (
          <Fragment key={child.key}>
            {index > 0 ? <View style={line} /> : null}
            {child}
          </Fragment>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { overflow: "hidden" },
  line: { height: StyleSheet.hairlineWidth },
});
