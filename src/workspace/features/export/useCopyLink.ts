import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";

/** Puts a link on the clipboard and says how that went: a browser refuses it long after a press. */
export function useCopyLink(): (link: string) => Promise<void> {
  const { t } = useT();
  const { clipboard } = useServices().platform;
  return (link) =>
    clipboard.writeText(link).then(
      () => showToast(t("Link copied")),
      () => showToast(t("Copy failed. Try again.")),
    );
}
