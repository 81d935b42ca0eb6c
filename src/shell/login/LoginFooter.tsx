/*
 * Shows the consent sentence with its two legal links, or nothing when the sections leave out
 * "terms". A pressed link names a page, which legalLink turns into the address to open.
 */
import { useT } from "@/i18n/useT";
import { legalLink, TERMS_SENTENCE } from "@/services/signin/loginView";
import { useServices } from "@/services/useServices";
import { LoginTerms } from "./LoginTerms";

type Props = {
  /** What the screen holds. */
  sections: readonly string[];
  sentence: keyof typeof TERMS_SENTENCE;
};

/** What somebody agrees to by going on. */
export function LoginFooter({ sections, sentence }: Props) {
  const { t } = useT();
  const { platform } = useServices();
  // Comes after both hooks, since React needs them called in the same order on every render.
  if (!sections.includes("terms")) return null;
  return (
    <LoginTerms
      sentence={t(TERMS_SENTENCE[sentence])}
      terms={t("Terms of Service")}
      privacy={t("Privacy Policy")}
      onOpen={(page) => platform.openExternal(legalLink(page))}
    />
  );
}
