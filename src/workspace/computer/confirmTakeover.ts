import { msgText } from "@/common/format/keyedMsg";
import { confirmAlert } from "@/design";
import type { Translator } from "@/i18n/translator";
import { takeoverMessage } from "./deskCopy";
import type { DeskState } from "./useDesk";

/** Asks before control is taken, if there is anything to say; false when the user declines. */
export async function confirmTakeover(
  { phase, status }: Pick<DeskState, "phase" | "status">,
  translator: Translator,
): Promise<boolean> {
  const { t } = translator;
  const confirm = t("Take over");
  if (phase === "taken") {
    return confirmAlert({
      title: t("Take over from the other device?"),
      message: t("The other device drops to view only."),
      confirm,
    });
  }
  const message = takeoverMessage(status?.running_task_list ?? [], t("Untitled"));
  if (!message) return true;
  return confirmAlert({
    title: t("Take over the cloud computer?"),
    message: msgText(message, translator),
    confirm,
  });
}
