import { Children, Fragment, isValidElement, type ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { pick, useMetrics, useSpec, useTheme } from "@/design";

type Props = {
  /** Without the space above it: at the top of a page, or under a heading. */
  first?: boolean;
  /** Makes it a radio group of that name. */
  label?: string;
  children: ReactNode;
};

export function MsCard({ first, label, children }: Props) {
  const { color, space } = useTheme();
  const { cardRadius, rowX } = useMetrics();
  const backgroundColor = useCardColor();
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

/** The background of cards on a sheet. */
export function useCardColor() {
  const { color, resolve, skin } = useTheme();
  const { rows } = pick(useSpec("list-group"), "card").parts;
  // The ios skin's sheets have the colour of its cards.
  return skin === "ios" ? color.fill : resolve(rows?.background);
}

/** The heading of a card. */
export function MsLabel({ first, children }: { first?: boolean; children: string }) {
  const { type, space } = useTheme();
  const { rowX } = useMetrics();
  const around = {
    marginTop: space(first ? 1 : 4),
    marginBottom: space(2),
    marginHorizontal: rowX,
  };
  return (
    <Text role="heading" aria-level={2} style={[type.footnote, { fontWeight: "500" }, around]}>
      {children}
    </Text>
  );
}

/** A note beneath a card. */
export function MsFoot({ children }: { children: string }) {
  const { type, space } = useTheme();
  const { rowX } = useMetrics();
  return (
    <Text style={[type.footnote, { marginTop: space(2), marginHorizontal: rowX }]}>{children}</Text>
  );
}

const styles = StyleSheet.create({
  card: { overflow: "hidden" },
  line: { height: StyleSheet.hairlineWidth },
});
