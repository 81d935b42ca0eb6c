import { Text } from "react-native";
import { useMetrics, useTheme } from "@/design";

/** A note beneath a card. */
export function MsFoot({ children }: { children: string }) {
  const { type, space } = useTheme();
  const { rowX } = useMetrics();
  return (
    <Text style={[type.footnote, { marginTop: space(2), marginHorizontal: rowX }]}>{children}</Text>
  );
}
