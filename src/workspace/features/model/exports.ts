import type { ProjectExport } from "@/core/contract/project";
import { textKey } from "@/i18n/textKey";

export type ExportStage = "confirm" | "packing" | "error" | "expired" | "ready";

/** Where an export stands; without one there is something to confirm first. */
export function exportStage(record: ProjectExport | undefined, now: number): ExportStage {
  if (!record) return "confirm";
  const { status, archive_expires_at, download_url } = record;
  if (status === "accepted" || status === "running") return "packing";
  if (status === "failed" || status === "cancelled") return "error";
  const isOver = archive_expires_at && Date.parse(archive_expires_at) <= now;
  return isOver || !download_url ? "expired" : "ready";
}

/** What is being done, and how much of it is, from 0 to 1, where that is known. */
export function exportProgress(record: ProjectExport): { key: string; fraction?: number } {
  const { phase, uploaded_bytes = 0, total_bytes } = record;
  switch (phase) {
    case "queued":
      return { key: textKey("Waiting to start") };
    case "packing":
      return { key: textKey("Packing files") };
    case "uploading":
      return {
        key: textKey("Uploading package"),
        ...(total_bytes && { fraction: Math.min(1, uploaded_bytes / total_bytes) }),
      };
    case "finalizing":
      return { key: textKey("Finishing up"), fraction: 1 };
    default:
      return { key: textKey("Exporting…") };
  }
}
