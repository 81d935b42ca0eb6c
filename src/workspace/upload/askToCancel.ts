import { confirmAlert } from "@/design";
import type { Translator } from "@/i18n/translator";

/** Asks before an upload ends that would have to begin anew. */
export const askToCancel = ({ t }: Translator): Promise<boolean> =>
  confirmAlert({
    title: t("Cancel upload?"),
    message: t("Nothing is imported. You can pick the files again."),
    confirm: t("Cancel upload"),
    cancel: t("Keep uploading"),
    destructive: true,
  });
