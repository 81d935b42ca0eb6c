/*
 * Packs projects into ZIP archives and hands them out through links that end. The archive is made
 * in full when an export begins; the phases are then only worked out from the time that has
 * passed, so no timer runs. Once the last phase is over, a status call can make a new key, which
 * leads back to the archive. Packages and links are kept in memory, and nothing here removes them.
 */
import { randomUUID } from "node:crypto";
import type { ProjectExport } from "@/core/contract/project";
import type { ProjectExportPhaseValues } from "@/core/contract/values/projects";
import { DAY, isoTime, MINUTE, type ServiceClock } from "../clock";
import type { ServiceProject } from "../projects/projects";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";
import { packFiles } from "./packFiles";

/** How long each phase lasts at a human pace. */
const PHASES: readonly [(typeof ProjectExportPhaseValues)[number], ms: number][] = [
  ["queued", 1000],
  ["packing", 3000],
  ["uploading", 4500],
  ["finalizing", 1500],
];

const LINK_LASTS = 15 * MINUTE;

/** How the next export ends, if not well. */
export type ExportEnd = "failed" | "expired";

type Package = {
  project: ServiceProject;
  archive: Buffer;
  startedAt: number;
  end?: ExportEnd;
};

/** Projects that are packed into a file, or have been, and the links to these files. */
export class ProjectExports {
  /**
   * Used up by the next begin, so it affects one export.
   */
  nextEnd?: ExportEnd;
  private readonly all = new Map<string, Package>();
  private readonly links = new Map<string, { packed: Package; until: number }>();

  constructor(
    private readonly clock: ServiceClock,
    private readonly random: Random,
    private readonly pace: number,
  ) {}

  begin(project: ServiceProject): string {
    const id = this.random.id("opr");
    const startedAt = this.clock.wall();
    // Packed at once, so later changes to the project's files don't reach this archive.
    const archive = packFiles(project.files, startedAt);
    this.all.set(id, { project, archive, startedAt, end: this.nextEnd });
    this.nextEnd = undefined;
    return id;
  }

  /** How far it is; once it is done, with a new link each time. */
  status(project: ServiceProject, id: string, origin: string): ProjectExport {
    const packed = this.all.get(id);
    // Compares the object itself, so the caller must pass the same project instance that began the
    // export. An unknown id gets the same answer as another project's.
    if (packed?.project !== project) throw new ServiceError("NOT_FOUND");
    const { archive, startedAt, end } = packed;
    const total_bytes = archive.length;
    const now = this.clock.wall();
    let phaseEnd = startedAt;
    for (const [phase, ms] of PHASES) {
      phaseEnd += ms * this.pace;
      if (now >= phaseEnd) {
        // A failure shows only when the time for packing is over, 4 seconds in at pace 1.
        if (phase === "packing" && end === "failed") {
          return { status: "failed", error: "The cloud computer’s disk is full." };
        }
        continue;
      }
      if (phase !== "uploading") return { status: "running", phase };
      // The share of the phase still to go. At pace 1 uploading runs from 4000 to 8500 ms, so at
      // 6250 ms this is 0.5 and half of the bytes count as sent. At pace 0 the phases end as they
      // start, so unless the clock runs back, nothing is divided by zero here.
      const left = (phaseEnd - now) / (ms * this.pace);
      const uploaded_bytes = Math.floor(total_bytes * (1 - left));
      return { status: "running", phase, uploaded_bytes, total_bytes };
    }
    // An expired export ends at its own start, so it succeeds but never gets a link.
    const endsAt = end === "expired" ? startedAt : phaseEnd + DAY;
    const archive_expires_at = isoTime(endsAt);
    const done = { status: "succeeded", size_bytes: total_bytes, archive_expires_at };
    if (now >= endsAt) return done;
    const key = randomUUID();
    // No link outlasts the archive: one made 5 minutes before endsAt works for 5 minutes, not 15.
    this.links.set(key, { packed, until: Math.min(now + LINK_LASTS, endsAt) });
    return { ...done, download_url: `${origin}/exports/${key}` };
  }

  /** What a link leads to, as long as it works. */
  behind(key: string): { name: string; archive: Buffer } | undefined {
    const link = this.links.get(key);
    if (!link || link.until <= this.clock.wall()) return undefined;
    const { project, archive } = link.packed;
    return { name: `${project.record.name}.zip`, archive };
  }
}
