import type { ExecRecord } from "@/core/contract/machine";
import { ownValue } from "@/core/ownValue";
import type { TagTone } from "@/design";
import { textKey } from "@/i18n/textKey";

type Result = { key: string; tone: TagTone };

const RESULTS: Readonly<Record<string, Result>> = {
  ok: { key: textKey("Done"), tone: "ok" },
  failed: { key: textKey("Failed"), tone: "danger" },
  denied: { key: textKey("Denied"), tone: "danger" },
  timeout: { key: textKey("Timed out"), tone: "warn" },
  interrupted: { key: textKey("Interrupted"), tone: "warn" },
  cancelled: { key: textKey("Stopped"), tone: "neutral" },
};

const RUNNING: Result = { key: textKey("Running"), tone: "neutral" };

export const execResult = ({ result = "" }: ExecRecord): Result =>
  ownValue(RESULTS, result) ?? RUNNING;

/** What was done: a command with its exit code unless that is 0, or an operation on a file. */
export function execLine({ op = "", summary = "", exit_code }: ExecRecord): string {
  if (op !== "exec") return `${op} ${summary}`.trim();
  return exit_code ? `${summary} · exit ${exit_code}` : summary;
}

/** All of both, each once and as it was fetched last, the newest first. */
export function mergeRecords(
  held: readonly ExecRecord[],
  fetched: readonly ExecRecord[],
): ExecRecord[] {
  const byId = new Map([...held, ...fetched].map((record) => [record.record_id, record]));
  return [...byId.values()].sort((a, b) =>
    a.started_at === b.started_at ? 0 : a.started_at < b.started_at ? 1 : -1,
  );
}
