import type { KeyboardEvent } from "react";
import type { ViewProps } from "react-native";

const STEPS: ReadonlyMap<string, number> = new Map([
  ["ArrowLeft", -1],
  ["ArrowDown", -1],
  ["ArrowRight", 1],
  ["ArrowUp", 1],
  ["PageDown", -10],
  ["PageUp", 10],
  ["Home", Number.NEGATIVE_INFINITY],
  ["End", Number.POSITIVE_INFINITY],
]);

export function turnKeys(move: (steps: number) => void): ViewProps {
  const onKeyDown = (event: KeyboardEvent) => {
    const steps = STEPS.get(event.key);
    if (steps === undefined) return;
    event.preventDefault();
    move(steps);
  };
  // React Native's types lack the first.
  return { onKeyDown, tabIndex: 0 } as ViewProps;
}
