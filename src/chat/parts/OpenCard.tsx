import { type ReactNode, useLayoutEffect } from "react";
import { View } from "react-native";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { useDoublePressGuard } from "@/design";

/** Nobody has read a card any sooner. */
const READ_MS = 700;

/** How many open cards have gone so far. */
const gone = createStore<number>()(() => 0);

/**
 * Around a card that waits for a decision. A press counts only for what was read: the card takes none
 * while it has just appeared, nor after another one has gone and let it move up under the finger.
 */
export function OpenCard({ children }: { children: ReactNode }) {
  const guard = useDoublePressGuard(READ_MS, useStore(gone));
  useLayoutEffect(() => () => gone.setState((count) => count + 1, true), []);
  return (
    <View collapsable={false} style={guard}>
      {children}
    </View>
  );
}
