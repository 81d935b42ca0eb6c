import { checkFile, kindOf, MessageRoom, type RejectReason } from "@/common/files/limits";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import type { PickedFile } from "@/services/pickedFile";
import type { AttachPolicy } from "./attachPolicy";

export const SIZE_TEXT: Readonly<Record<RejectReason, string>> = {
  empty: textKey("The file is empty"),
  image_too_large: textKey("Images can be up to 5 MB"),
  file_too_large: textKey("Files can be up to 25 MB"),
};

export const ROOM_TEXT = {
  count: textKey("Up to 10 attachments per message"),
  total: textKey("Attachments can total up to 100 MB"),
};

/** `why` is an English text. */
export type Refusal = { name: string; why: string };

/** What is wrong with a file of this size; nothing while the size is unknown. */
export function checkSize(file: PickedFile, size = file.size): string | undefined {
  const reason = checkFile({ type: file.type, size }, size !== undefined);
  return reason && SIZE_TEXT[reason];
}

/** Which of the picked files may join the listed ones. A refused file takes no room. */
export function admit(
  listed: readonly { file: PickedFile }[],
  picked: readonly PickedFile[],
  policy: AttachPolicy,
): { ok: PickedFile[]; refused: Refusal[] } {
  const room = new MessageRoom(listed.map(({ file }) => file));
  const takeRoom = (file: PickedFile) => {
    const over = room.take(file);
    return over && ROOM_TEXT[over];
  };
  const ok: PickedFile[] = [];
  const refused: Refusal[] = [];
  for (const file of picked) {
    const why = checkKind(file, policy) ?? checkSize(file) ?? takeRoom(file);
    if (why) refused.push({ name: file.name, why });
    else ok.push(file);
  }
  return { ok, refused };
}

function checkKind(file: PickedFile, policy: AttachPolicy): string | undefined {
  if (kindOf(file) === "image") return policy.images ? undefined : policy.imagesReason;
  return policy.files ? undefined : policy.filesReason;
}

/** One text for all refused files, with the first one's reason. */
export function refusalText(
  refused: readonly Refusal[],
  { t, tf }: Translator,
): string | undefined {
  const [first] = refused;
  if (!first) return undefined;
  const why = t(first.why);
  return refused.length === 1
    ? tf("“{name}” wasn’t added: {why}", { name: first.name, why })
    : tf("{n} items weren’t added: {why}", { n: refused.length, why });
}
