import { ATTACH_MAX_COUNT } from "@/core/attachmentLimits";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import type { PickedFile } from "@/services/pickedFile";
import { checkFile, MessageRoom, type RejectReason } from "./limits";

export const REJECT_TEXT: Readonly<Record<RejectReason, string>> = {
  empty: textKey("“{name}” is empty"),
  image_too_large: textKey("“{name}” is over 5 MB"),
  file_too_large: textKey("“{name}” is over 25 MB"),
};

export type Admission = {
  ok: PickedFile[];
  rejected: { name: string; why: RejectReason }[];
  /** Names of the files for which the message has no place, or no bytes, left. */
  overCount: string[];
  overTotal: string[];
};

/** Which of the picked files may join the staged ones. */
export function admitFiles(
  staged: readonly PickedFile[],
  picked: readonly PickedFile[],
): Admission {
  const admission: Admission = { ok: [], rejected: [], overCount: [], overTotal: [] };
  const room = new MessageRoom(staged);
  for (const file of picked) {
    const why = checkFile(file);
    const over = why ? undefined : room.take(file);
    if (why) admission.rejected.push({ name: file.name, why });
    else if (over) admission[over === "count" ? "overCount" : "overTotal"].push(file.name);
    else admission.ok.push(file);
  }
  return admission;
}

export const tooManyText = ({ tf }: Translator) =>
  tf("Up to {n} attachments per message", { n: ATTACH_MAX_COUNT });

/** All that was refused, in one text. */
export function admitNotice(
  { rejected, overCount, overTotal }: Admission,
  translator: Translator,
): string | undefined {
  const { t, tf } = translator;
  const lines = rejected.map(({ name, why }) => tf(REJECT_TEXT[why], { name }));
  if (overCount.length > 0) lines.push(tooManyText(translator));
  if (overTotal.length > 0) lines.push(t("Attachments are over 100 MB in total"));
  return lines.length > 0 ? lines.join(t("; ")) : undefined;
}
