import { Text } from "react-native";
import { useMetrics, useTheme } from "@/design";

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
    <Text role="heading" style={[type.footnote, { fontWeight: "500" }, around]}>
      {children}
    </Text>
  );
}
