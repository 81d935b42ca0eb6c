import type { ReactNode } from "react";
import { useListBottom } from "@/common/views/useListBottom";
import { ChoiceScroll, useMetrics, useTheme } from "@/design";

/** The scrolling body of a sheet, below its header. */
export function MsPage({ children }: { children: ReactNode }) {
  const { space } = useTheme();
  const { pageX } = useMetrics();
  const paddingBottom = useListBottom(space(6));
  return (
    <ChoiceScroll
      nestedScrollEnabled
      contentContainerStyle={{ paddingTop: space(1), paddingHorizontal: pageX, paddingBottom }}
    >
      {children}
    </ChoiceScroll>
  );
}
