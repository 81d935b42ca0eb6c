import { type RefObject, useEffect } from "react";
import type { TextInput } from "react-native";
import { showEnd } from "./showEnd";

/** A field without the focus doesn't follow a text that outgrows it; one that is dictated into should. */
export function useLastWordsInSight(
  input: RefObject<TextInput | null>,
  text: string,
  dictating: boolean,
): void {
  useEffect(() => {
    if (dictating && input.current) showEnd(input.current, text);
  }, [input, text, dictating]);
}
