import { type ReactNode, useLayoutEffect } from "react";
import { View } from "react-native";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { useDoublePressGuard } from "@/design";

/** Nobody reads a card in less time. */
const READ_MS = 700;

/** How many times open cards have come or gone so far. */
const moves = createStore<number>()(() => 0);
const moved = () => moves.setState((count) => count + 1, true);

/**
 * Around a card that waits for a decision. A press counts only for what was read: the card takes none
 * while it has just appeared, nor after another one has come or gone, which moves it under the finger.
 */
export function OpenCard({ children }: { children: ReactNode }) {
  const guard = useDoublePressGuard(READ_MS, useStore(moves));
  useLayoutEffect(() => {
    moved();
    return moved;
  }, []);
  return (
    <View collapsable={false} style={guard}>
      {children}
    </View>
  );
}
