import { createContext, type RefObject, useContext, useEffect, useRef } from "react";
import type { View } from "react-native";
import { Listeners } from "@/core/listeners";
import { takeFocus } from "./takeFocus";

/** Tells the key of the row that the list was taken to. The list provides it. */
export const JumpCtx = createContext(new Listeners<string>());

/** For the view that gets the focus when the list is taken to its row. */
export function useJumpTarget(key: string): RefObject<View | null> {
  const target = useRef<View>(null);
  const jumps = useContext(JumpCtx);
  useEffect(
    () =>
      jumps.add((reached) => {
        if (reached === key) takeFocus(target.current);
      }),
    [jumps, key],
  );
  return target;
}
