import { createHash, randomUUID } from "node:crypto";
import type { UploadedChunk, UploadRecord } from "@/core/contract/upload";
import type { ServiceClock } from "../clock";
import type { Projects } from "../projects/projects";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";
import { unpack } from "./archive";
import { examine } from "./uploadReport";

const MIB = 1024 * 1024;

/** Each status lasts so long at a human pace. */
const PROCESSING_MS = 2000;
const IMPORTING_MS = 3000;

type Part = { bytes: Buffer; sha256: string };

export class ServiceUpload {
  /** The secret part of the addresses that take the parts. */
  readonly writeKey = randomUUID();
  readonly parts = new Map<number, Part>();

  constructor(
    readonly ownerId: string,
    readonly record: UploadRecord & { upload_id: string; dest_dir: string },
    readonly announced: { bytes: number; parts: number },
  ) {}

  put(index: number, bytes: Buffer): void {
    this.parts.set(index, { bytes, sha256: createHash("sha256").update(bytes).digest("hex") });
  }

  /** What the client says it has sent must be what is here. */
  check(chunks: readonly Partial<UploadedChunk>[]): void {
    const refuse = (reason: string) => new ServiceError("INVALID_ARGUMENT", { reason });
    const { bytes, parts } = this.announced;
    if (chunks.length !== parts || this.parts.size !== parts) throw refuse("chunk_count");
    let total = 0;
    for (const [at, { index, size, sha256 }] of chunks.entries()) {
      const part = this.parts.get(at);
      if (index !== at || !part || part.bytes.length !== size) throw refuse("chunk_size");
      if (part.sha256 !== sha256) throw refuse("chunk_sha256");
      total += part.bytes.length;
    }
    if (total !== bytes) throw refuse("archive_bytes");
  }
}

/** A path without a way out of the project. */
export function isInside(path: string): boolean {
  return path.split(/[\\/]/).every((segment) => !["", ".", ".."].includes(segment));
}

/** Archives on their way into a project. */
export class Uploads {
  private readonly all = new Map<string, ServiceUpload>();
  partBytes = 16 * MIB;
  mostBytes = 2048 * MIB;
  /** How imports end from now on, if not well. */
  ending?: Pick<UploadRecord, "status" | "error">;

  constructor(
    private readonly clock: ServiceClock,
    private readonly random: Random,
    private readonly projects: Projects,
    private readonly pace: number,
  ) {}

  begin(
    ownerId: string,
    project_id: string,
    dest_dir: string,
    announced: ServiceUpload["announced"],
  ) {
    const upload_id = this.random.id("upl");
    const record = { upload_id, project_id, dest_dir, status: "uploading" };
    const upload = new ServiceUpload(ownerId, record, announced);
    this.all.set(upload_id, upload);
    return upload;
  }

  get(ownerId: string, id: string): ServiceUpload {
    const found = this.all.get(id);
    if (!found || found.ownerId !== ownerId) throw new ServiceError("NOT_FOUND");
    return found;
  }

  /** The upload that an address leads to. */
  unlock(id: string, key: unknown): ServiceUpload {
    const found = this.all.get(id);
    if (!found || found.writeKey !== key) throw new ServiceError("NOT_FOUND");
    return found;
  }

  /** Goes on after the call that begins it; `upload.Get` tells how far it is. */
  async import({ ownerId, record, parts }: ServiceUpload, author: string): Promise<void> {
    const archive = [...parts].sort(([a], [b]) => a - b).map(([, { bytes }]) => bytes);
    parts.clear();
    await this.pass(PROCESSING_MS);
    if (this.ending) {
      Object.assign(record, this.ending);
      return;
    }
    const files = await unpack(archive).catch(() => undefined);
    if (!files?.every(({ name }) => isInside(name))) {
      Object.assign(record, { status: "failed", error: "The archive can’t be unpacked." });
      return;
    }
    const paths = files.map(({ name, content }) => ({
      name: `${record.dest_dir}/${name}`,
      content,
    }));
    const { included, report } = examine(paths, this.mostBytes);
    record.report = report;
    record.status = report.violation ? "rejected" : "importing";
    if (report.violation) return;
    await this.pass(IMPORTING_MS);
    const project = this.projects.find(ownerId, record.project_id);
    if (!project) {
      record.status = "failed";
      return;
    }
    for (const { name, content } of included) project.files.write(name, content);
    project.commit(`Import ${record.dest_dir}`, author, this.clock.wall());
    record.status = "imported";
  }

  private pass(ms: number): Promise<void> {
    return new Promise((resolve) => {
      this.clock.scheduler.setTimeout(resolve, ms * this.pace);
    });
  }
}
