import { TransferLost } from "@/common/files/transfer";
import { msgText } from "@/common/format/keyedMsg";
import { formatBytes } from "@/common/format/quantities";
import { isRefusal } from "@/core/api/repeatedWrite";
import type { UploadRecord } from "@/core/contract/upload";
import { ownValue } from "@/core/ownValue";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import type { LocalUploadState } from "./localUpload";
import type { PickedFiles } from "./pickRules";
import { UploadError, type UploadErrorKind, type UploadProgress } from "./runUpload";
import {
  excludedSummary,
  localSkipped,
  stepState,
  type UploadPhase,
  violationKey,
} from "./uploadPhase";

/** What holds for files that are picked here. */
export const LIMITS = textKey(
  "Up to 2 GB · skips .env files, keys, certificates and credential folders.",
);
/** And for a folder that another device sends. */
export const FOLDER_LIMITS = textKey(
  "Up to 2 GB · respects .gitignore · skips node_modules and .env files.",
);

const LOST = textKey(
  "The network connection was lost. Retry starts over from packing; nothing was imported.",
);

const FAILURES: Readonly<Partial<Record<UploadErrorKind, string>>> = {
  chunk: textKey(
    "Part {i} failed to upload (HTTP {status}). Retry starts over; nothing was imported.",
  ),
  changed: textKey("{name} changed after you picked it. Pick it again."),
  copy: textKey("Couldn’t copy {name}. Check your connection and the free space on this device."),
  chunk_size: textKey("The server asked for a different part size. Update the app and try again."),
};

/** What an attempt, or a picker, failed with. */
export function uploadFailureText(error: unknown, { t, tf, errText }: Translator): string {
  const own = error instanceof UploadError ? FAILURES[error.kind] : undefined;
  if (own && error instanceof UploadError) return tf(own, error.vars);
  return error instanceof TransferLost ? t(LOST) : errText(error);
}

/** What becomes of files whose sheet was closed while the service took them over. */
export function unseenFailure(name: string, error: unknown, { tf, errText }: Translator): string {
  return isRefusal(error)
    ? tf("“{name}” couldn’t be imported: {why}", { name, why: errText(error) })
    : tf("It isn’t certain that “{name}” was imported. Check the project.", { name });
}

/** Why nothing could be uploaded of what was picked, or nothing be picked. */
export function pickText(
  { problem, error }: Pick<LocalUploadState, "problem" | "error">,
  translator: Translator,
): string | undefined {
  if (problem) return msgText(problem, translator);
  return error === undefined ? undefined : uploadFailureText(error, translator);
}

/** Why the service didn't take an upload. */
export function refusalText({ error, report }: UploadRecord, { t }: Translator): string {
  return error || t(violationKey(report?.violation) ?? LOST);
}

const RULES: Readonly<Record<string, string>> = {
  env_file: textKey(".env files"),
  node_modules: textKey("node_modules"),
  private_key: textKey("private keys"),
  private_key_content: textKey("private keys"),
  certificate: textKey("certificates"),
  sensitive_path: textKey("credential folders"),
};

/** How many files were left out, here and by the service, and of which kinds. */
export function skippedText(
  upload: UploadRecord | undefined,
  picked: PickedFiles | undefined,
  { t, tf }: Translator,
): string | undefined {
  const skipped = [...excludedSummary(upload?.report), ...localSkipped(picked)];
  if (skipped.length === 0) return undefined;
  const labels = skipped.map(({ rule }) => t(ownValue(RULES, rule) ?? rule));
  const n = skipped.reduce((sum, each) => sum + each.n, 0);
  const key = counted(
    n,
    textKey("Skipped {n} sensitive file for safety: {rules}"),
    textKey("Skipped {n} sensitive files for safety: {rules}"),
  );
  return tf(key, { n, rules: [...new Set(labels)].join(t(", ")) });
}

export const filesText = (n: number, { tf }: Translator) =>
  tf(counted(n, textKey("{n} file"), textKey("{n} files")), { n: n.toLocaleString() });

/** What was picked, in a few words: the one file's name, or how many there are. */
export function sourceText(
  picked: PickedFiles | undefined,
  translator: Translator,
): string | undefined {
  const [only, ...others] = picked?.included ?? [];
  if (!only) return undefined;
  return others.length > 0 ? filesText(others.length + 1, translator) : only.path;
}

type Known = { upload?: UploadRecord; progress?: UploadProgress };

/** What stands at the end of a step's row, if anything. */
export function stepText(
  index: number,
  phase: UploadPhase,
  { upload, progress }: Known,
  translator: Translator,
): string | undefined {
  const { t, tf } = translator;
  const state = stepState(index, phase);
  const { included_files, included_bytes } = upload?.report ?? {};
  switch (index) {
    case 0: {
      if (state === "run") return t("counting files…");
      const files = included_files ?? progress?.files;
      // What this device has counted stands even if the service couldn't be made ready for it.
      const isKnown = files !== undefined && (state === "done" || !upload);
      return isKnown ? filesText(files, translator) : undefined;
    }
    case 1: {
      if (phase.phase === "cancel") return t("canceled");
      if (state === "fail") {
        if (upload || !progress) return t("stopped");
        return tf("stopped at {size}", { size: formatBytes(progress.sent) });
      }
      if (state === "run" && progress) {
        return `${formatBytes(progress.sent)} / ${formatBytes(progress.total)}`;
      }
      return state === "done" ? formatBytes(included_bytes ?? progress?.total) : undefined;
    }
    case 2:
      if (state === "fail" && upload) return t("over the limit");
      return state === "done" ? t("checksums match") : undefined;
    default:
      return state === "done" ? t("ready") : undefined;
  }
}
