import { useEffect, useRef } from "react";
import type { TextInput } from "react-native";
import { boxStyle, Input, type InputProps, pick, useSpec, useTheme } from "@/design";
import { useKeptApprovals } from "./keptApprovals";

/** Keeps a secret out of the keyboard's dictionary, autofill and password managers. */
const SECRET = {
  secureTextEntry: true,
  autoCapitalize: "none",
  autoCorrect: false,
  autoComplete: "off",
  importantForAutofill: "no",
  spellCheck: false,
} satisfies InputProps;

/** Five lines and a half: what lies further up can be scrolled to. */
const MAX_HEIGHT = 158;

export type CardFieldProps = InputProps & { secret?: boolean; mono?: boolean };

/** Where one writes within a card. A secret gets a single line, since systems mask no more than that. */
export function CardField({ secret, mono, ...props }: CardFieldProps) {
  const theme = useTheme();
  const { input } = pick(useSpec("chat-notice"), "intervention").parts;
  const kept = useKeptApprovals();
  const field = useRef<TextInput>(null);
  // A field that unmounts while it has the focus doesn't call `onBlur`.
  useEffect(() => {
    const shown = field.current;
    return () => kept.noteFocus(shown, false);
  }, [kept]);
  return (
    <Input
      {...props}
      {...(secret ? SECRET : {})}
      ref={field}
      multiline={!secret}
      look={{ ...input?.text, mono }}
      onFocus={() => kept.noteFocus(field.current, true)}
      onBlur={() => kept.noteFocus(field.current, false)}
      style={[boxStyle(input, theme), { minHeight: input?.h, maxHeight: MAX_HEIGHT }]}
    />
  );
}
