import { useState } from "react";
import { LayoutAnimation } from "react-native";
import type { Folds } from "./sessionListRows";

const MOTION = LayoutAnimation.create(
  220,
  LayoutAnimation.Types.easeInEaseOut,
  LayoutAnimation.Properties.opacity,
);

/** What is folded in a list, and the function that folds and unfolds by key. */
export function useFolds(): [Folds, (key: string) => void] {
  const [folds, setFolds] = useState<Folds>({});
  const toggle = (key: string) => {
    LayoutAnimation.configureNext(MOTION);
    setFolds((now) => ({ ...now, [key]: !now[key] }));
  };
  return [folds, toggle];
}
