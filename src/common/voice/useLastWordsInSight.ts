import { type RefObject, useEffect, useRef } from "react";
import type { TextInput, TextInputProps } from "react-native";
import { putCaret, showEnd } from "../views/caret";

/**
 * A field without the focus doesn't scroll along with a text that outgrows it; one that is dictated into
 * should. Whoever presses into it to correct a word ends the dictation, and its last words arrive after that.
 * Each system would move the caret then by a rule of its own, so it is put back, and one at the end stays at
 * the end. Returns the props by which the field tells what was typed, and where the caret is.
 */
export function useLastWordsInSight(
  inputRef: RefObject<TextInput | null>,
  text: string,
  dictating: boolean,
): Pick<TextInputProps, "onChange" | "onSelectionChange"> {
  const caret = useRef<{ start: number; end: number }>(undefined);
  const before = useRef({ text, dictating });
  useEffect(() => {
    const input = inputRef.current;
    const was = before.current;
    before.current = { text, dictating };
    // The last words may come in one go with the end.
    const isDictated = text !== was.text && (dictating || was.dictating);
    if (!isDictated || !input) return;
    // It will be elsewhere when somebody comes back.
    if (!input.isFocused()) caret.current = undefined;
    const at = caret.current;
    if (!input.isFocused() || at?.start === was.text.length) showEnd(input, text);
    else if (at) putCaret(input, at.start, at.end);
  }, [inputRef, text, dictating]);
  return {
    onChange({ nativeEvent }) {
      before.current.text = nativeEvent.text;
    },
    onSelectionChange({ nativeEvent }) {
      caret.current = nativeEvent.selection;
    },
  };
}
