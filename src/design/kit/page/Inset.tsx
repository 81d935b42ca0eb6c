import type { ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { useMetrics } from "../../spec/useMetrics";

export type InsetProps = {
  children?: ReactNode;
  /** Lays the children out side by side. */
  row?: boolean;
  /** Adds the space that a group has above it. */
  top?: boolean;
  gap?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Lines a page's own content up with the edges of its groups. */
export function Inset({ children, row, top, gap, style }: InsetProps) {
  const metrics = useMetrics();
  return (
    <View
      style={[
        { paddingHorizontal: metrics.pageX },
        row && { flexDirection: "row", alignItems: "center" },
        top && { paddingTop: metrics.sectionY },
        gap && { gap: metrics.gap },
        style,
      ]}
    >
      {children}
    </View>
  );
}
