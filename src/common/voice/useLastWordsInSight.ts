import { type RefObject, useEffect, useRef } from "react";
import type { TextInput, TextInputProps } from "react-native";
import { putCaret, showEnd } from "./caret";

/**
 * A field without the focus doesn't follow a text that outgrows it; one that is dictated into should. Whoever
 * goes into it, to correct a word, does so before the last words have come. They would move the caret, in each
 * system by another rule, so it is put back. Returns the props by which the field tells where it was.
 */
export function useLastWordsInSight(
  inputRef: RefObject<TextInput | null>,
  text: string,
  dictating: boolean,
): Pick<TextInputProps, "onChange" | "onSelectionChange"> {
  const caret = useRef<{ start: number; end: number }>(undefined);
  const wasDictating = useRef(false);
  useEffect(() => {
    const input = inputRef.current;
    // The last words may come in one go with the end.
    const isDictated = dictating || wasDictating.current;
    wasDictating.current = dictating;
    if (!isDictated || !input) return;
    if (!input.isFocused()) showEnd(input, text);
    else if (caret.current) putCaret(input, caret.current.start, caret.current.end);
  }, [inputRef, text, dictating]);
  return {
    onSelectionChange({ nativeEvent }) {
      caret.current = nativeEvent.selection;
    },
    // Typing moves it, too, and the field tells where to only afterwards.
    onChange() {
      caret.current = undefined;
    },
  };
}
