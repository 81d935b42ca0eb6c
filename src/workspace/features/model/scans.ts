/*
 * Follows a scan for project folders from its status to the import of what it found. `scanPhase`
 * and `scanErrorKey` read the scan itself; `discoveredState` sorts each found folder by whether it
 * is imported or asked for, and `importPaths` builds the next batch on that.
 */
import type { ProjectScan, ScannedProject } from "@/core/contract/machine";
import { ownValue } from "@/core/ownValue";
import { textKey } from "@/i18n/textKey";

export type ScanPhase = "idle" | "scanning" | "done" | "failed";

export function scanPhase(scan: ProjectScan | undefined): ScanPhase {
  if (!scan) return "idle";
  if (scan.status === "pending") return "scanning";
  // Every status other than "pending" and "completed" counts as failed, "expired" included;
  // `scanErrorKey` then tells them apart.
  return scan.status === "completed" ? "done" : "failed";
}

const REASONS = {
  no_response: textKey("The device didn’t respond. Make sure the desktop app is open."),
  machine_offline: textKey("The device is offline."),
  unsupported: textKey("This device’s app is too old to scan projects."),
};

/** Why a scan brought nothing. */
export function scanErrorKey({ status, error_reason = "" }: ProjectScan): string {
  if (status === "expired") return textKey("Scan results expired. Scan again.");
  return ownValue(REASONS, error_reason) ?? textKey("The scan failed on the device.");
}

/** `sent` are the paths that the page has asked to import. */
export function discoveredState(
  { imported_project_id, path }: ScannedProject,
  sent: ReadonlySet<string>,
): "imported" | "importing" | "new" {
  // Checked before `sent`, so a folder leaves "importing" as soon as its project id is there.
  if (imported_project_id) return "imported";
  return sent.has(path) ? "importing" : "new";
}

/** So many the service takes at once. */
const MOST_PATHS = 50;

/** The folders to import next. */
export function importPaths(
  projects: readonly ScannedProject[],
  sent: ReadonlySet<string>,
): string[] {
  // Filters before it cuts, so folders already done don't use up places in the batch. The caller
  // must add the returned paths to `sent`, or the next call gives the same ones again.
  return projects
    .filter((project) => discoveredState(project, sent) === "new")
    .slice(0, MOST_PATHS)
    .map(({ path }) => path);
}
