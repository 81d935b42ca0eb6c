/*
 * Renders one translated sentence in which the names of the two legal pages can be pressed.
 * termsParts cuts the sentence into pieces, and those that carry a link become underlined text in
 * the accent colour, nested so that they wrap with the rest.
 */
import { StyleSheet, Text } from "react-native";
import { BalancedText, useShellSpec, useTheme } from "@/design";
import { type LegalPage, termsParts } from "@/services/signin/loginView";
import { accentOf } from "./loginColors";

type Props = {
  sentence: string;
  /** The words of the sentence that are links. */
  terms: string;
  privacy: string;
  /**
   * Gets the page and not an address, which is left to the caller. The page is also the React key
   * of its link, so a sentence can hold each page only once.
   */
  onOpen: (page: LegalPage) => void;
};

export function LoginTerms({ sentence, terms, privacy, onOpen }: Props) {
  const theme = useTheme();
  const look = useShellSpec().login.terms;
  return (
    <BalancedText
      style={[
        styles.sentence,
        {
          marginTop: look.top,
          fontSize: look.size,
          lineHeight: look.lh,
          letterSpacing: look.ls,
          color: theme.color.textTertiary,
        },
      ]}
    >
      {termsParts(sentence, terms, privacy).map(({ text, link }) =>
        link ? (
          <Text
            key={link}
            role="link"
            onPress={() => onOpen(link)}
            style={[styles.link, { color: accentOf(theme) }]}
          >
            {text}
          </Text>
        ) : (
          text
        ),
      )}
    </BalancedText>
  );
}

const styles = StyleSheet.create({
  sentence: { textAlign: "center" },
  link: { textDecorationLine: "underline" },
});
