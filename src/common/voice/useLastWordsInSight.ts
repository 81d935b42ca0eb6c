import { type RefObject, useEffect } from "react";
import type { TextInput } from "react-native";
import { showEnd } from "./showEnd";

/** A field without the focus doesn't follow a text that outgrows it; one that is dictated into should. */
export function useLastWordsInSight(
  inputRef: RefObject<TextInput | null>,
  text: string,
  dictating: boolean,
): void {
  useEffect(() => {
    if (dictating && inputRef.current) showEnd(inputRef.current, text);
  }, [inputRef, text, dictating]);
}
