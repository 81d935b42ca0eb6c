import { useT } from "@/i18n/useT";
import { legalLink, TERMS_SENTENCE } from "@/services/signin/loginView";
import { useServices } from "@/services/useServices";
import { LoginTerms } from "./LoginTerms";

/** What somebody agrees to by going on. */
export function LoginFooter({ mode }: { mode: keyof typeof TERMS_SENTENCE }) {
  const { t } = useT();
  const { platform } = useServices();
  return (
    <LoginTerms
      sentence={t(TERMS_SENTENCE[mode])}
      terms={t("Terms of Service")}
      privacy={t("Privacy Policy")}
      onOpen={(page) => platform.openExternal(legalLink(page))}
    />
  );
}
