import type { ReactNode } from "react";
import { ScrollView } from "react-native";
import { useListBottom } from "@/common/views/useListBottom";
import { useMetrics, useTheme } from "@/design";

/** The scrolling body of a sheet, below its header. */
export function SheetScroll({ children }: { children: ReactNode }) {
  const { space } = useTheme();
  const { pageX } = useMetrics();
  const paddingBottom = useListBottom(space(6));
  return (
    <ScrollView
      nestedScrollEnabled
      contentContainerStyle={{ paddingTop: space(1), paddingHorizontal: pageX, paddingBottom }}
    >
      {children}
    </ScrollView>
  );
}
