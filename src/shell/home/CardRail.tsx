import type { ReactNode } from "react";
import { ScrollView } from "react-native";
import { useShellSpec } from "@/design";

/** Cards side by side, which scroll from one edge of the screen to the other. */
export function CardRail({ children }: { children: ReactNode }) {
  const { home, card } = useShellSpec();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={{ marginHorizontal: -home.px }}
      contentContainerStyle={{ paddingHorizontal: home.px, paddingVertical: 2, gap: card.gap }}
    >
      {children}
    </ScrollView>
  );
}
