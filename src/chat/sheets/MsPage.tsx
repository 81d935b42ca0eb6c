import type { ReactNode } from "react";
import { View } from "react-native";
import { useListBottom } from "@/common/views/useListBottom";
import { ChoiceScroll, useDoublePressGuard, useMetrics, useTheme } from "@/design";

type Props = {
  /** What is pressed here takes effect at once, so the page takes no press before it can have been read. */
  takesEffect?: boolean;
  children: ReactNode;
};

const READ_MS = 700;

/** The scrolling body of a sheet, below its header. It comes up where a finger has just pressed. */
export function MsPage({ takesEffect, children }: Props) {
  const { space } = useTheme();
  const { pageX } = useMetrics();
  const paddingBottom = useListBottom(space(6));
  const guard = useDoublePressGuard(takesEffect ? READ_MS : undefined);
  return (
    <ChoiceScroll
      nestedScrollEnabled
      contentContainerStyle={{ paddingTop: space(1), paddingHorizontal: pageX, paddingBottom }}
    >
      <View collapsable={false} style={guard}>
        {children}
      </View>
    </ChoiceScroll>
  );
}
