import { byText } from "@/core/byText";
import type { UploadRecord, UploadReport } from "@/core/contract/upload";
import { countsOf } from "@/core/countsOf";
import { ownValue } from "@/core/ownValue";
import { textKey } from "@/i18n/textKey";
import type { ExcludeRule, PickedFiles } from "./pickRules";

export const UPLOAD_STEPS = [
  textKey("Pack"),
  textKey("Upload"),
  textKey("Verify"),
  textKey("Import to cloud computer"),
] as const;

/** How an upload stands. `step` is the one that runs, failed or was cancelled; 4 when all are done. */
export type UploadPhase = { phase: "run" | "done" | "fail" | "cancel"; step: number };

const PHASES: Readonly<Record<string, UploadPhase>> = {
  uploading: { phase: "run", step: 1 },
  processing: { phase: "run", step: 2 },
  importing: { phase: "run", step: 3 },
  imported: { phase: "done", step: 4 },
  rejected: { phase: "fail", step: 2 },
};

/** By what the service says of the upload. */
export function uploadProgress(upload: UploadRecord | undefined): UploadPhase {
  if (!upload?.status) return { phase: "run", step: 0 };
  return ownValue(PHASES, upload.status) ?? { phase: "fail", step: 1 };
}

/** Nothing more will happen to it. */
export const uploadSettled = ({ phase }: UploadPhase): boolean => phase !== "run";

/** Whether it can still be stopped by whoever sends the files. */
export const canCancelUpload = (upload: UploadRecord | undefined): boolean =>
  !upload || upload.status === "uploading";

export type StepState = "done" | "run" | "fail" | "wait";

export function stepState(index: number, { phase, step }: UploadPhase): StepState {
  if (index === step && (phase === "fail" || phase === "cancel")) return "fail";
  if (index < step) return "done";
  return index === step && phase === "run" ? "run" : "wait";
}

type RuleCount = { rule: string; n: number };

function countRules(rules: readonly string[]): RuleCount[] {
  return [...countsOf(rules)].map(([rule, n]) => ({ rule, n }));
}

/** What the service has left out, the most frequent reason first. */
export function excludedSummary(report: UploadReport | undefined): RuleCount[] {
  return countRules((report?.excluded ?? []).map(({ rule }) => rule)).sort(
    (a, b) => b.n - a.n || byText(a.rule, b.rule),
  );
}

/** What never left this device, in the service's words. Git's own folder is no secret. */
export function localSkipped(picked: PickedFiles | undefined): RuleCount[] {
  const rules = (picked?.excluded ?? []).map(({ rule }) => rule);
  const inItsWords = (rule: ExcludeRule) => (rule === "sensitive" ? "sensitive_path" : rule);
  return countRules(rules.filter((rule) => rule !== "git_dir").map(inItsWords));
}

const VIOLATIONS: Readonly<Record<string, string>> = {
  total_bytes: textKey("The folder is over 2 GB. Exclude the largest folders below and try again."),
  file_count: textKey(
    "The folder has too many files. Exclude the largest folders below and try again.",
  ),
  file_size: textKey("A single file is too large. Remove it and try again."),
};

/** The text for a limit that was passed, if it is a known one. */
export function violationKey(violation: string | undefined): string | undefined {
  return violation === undefined ? undefined : ownValue(VIOLATIONS, violation);
}
