import { createTwoFilesPatch } from "diff";
import type { ChangedFile, ProjectFileEntry } from "@/core/contract/project";
import { ServiceError } from "../serviceError";

/** Who changes a file: one run of a session's agent. */
export type Author = { sessionId: string; runId: string };

type Write = Author & { path: string; before: Buffer | undefined; after: Buffer };

/** One project's files, and what its sessions have changed in them. A folder is there as long as it holds something. */
export class ProjectFiles {
  private readonly contents = new Map<string, Buffer>();
  private readonly writes: Write[] = [];

  has(path: string): boolean {
    return this.contents.has(path);
  }

  paths(): string[] {
    return [...this.contents.keys()];
  }

  read(path: string): Buffer {
    const content = this.contents.get(path);
    if (!content) throw new ServiceError("NOT_FOUND");
    return content;
  }

  /** Without an author the content counts as committed. */
  write(path: string, content: string | Buffer, author?: Author): void {
    const after = Buffer.from(content);
    if (author) this.writes.push({ ...author, path, before: this.contents.get(path), after });
    this.contents.set(path, after);
  }

  /** Folders first, each kind sorted by name. The root's path is empty. */
  list(folder: string): ProjectFileEntry[] {
    const start = folder === "" ? "" : `${folder}/`;
    const entries = new Map<string, ProjectFileEntry>();
    for (const [path, { length }] of this.contents) {
      if (!path.startsWith(start)) continue;
      const [name = "", ...deeper] = path.slice(start.length).split("/");
      const entry = { name, path: `${start}${name}` };
      entries.set(
        name,
        deeper.length > 0 ? { ...entry, type: "dir" } : { ...entry, type: "file", size: length },
      );
    }
    if (entries.size === 0 && folder !== "") throw new ServiceError("NOT_FOUND");
    return [...entries.values()].sort(
      (a, b) => a.type.localeCompare(b.type) || a.name.localeCompare(b.name),
    );
  }

  /** What a session has changed, or only one run of it. */
  changes(sessionId: string, runId?: string): ChangedFile[] {
    const own = this.writes.filter(
      (write) => write.sessionId === sessionId && (runId === undefined || write.runId === runId),
    );
    const lastWrites = new Map(own.map((write) => [write.path, write]));
    return [...lastWrites.values()].flatMap((last) => {
      const before = own.find(({ path }) => path === last.path)?.before;
      if (before?.equals(last.after)) return [];
      const later = this.writes.slice(this.writes.indexOf(last) + 1);
      const others = later.filter(({ path }) => path === last.path).map((write) => write.sessionId);
      const overwritten_by = [...new Set(others)].filter((id) => id !== sessionId);
      return [{ path: last.path, patch: patchOf(last.path, before, last.after), overwritten_by }];
    });
  }
}

const isBinary = (content: Buffer) => content.includes(0);

/** As git writes it. */
function patchOf(path: string, before: Buffer | undefined, after: Buffer): string {
  const head = `diff --git a/${path} b/${path}\n`;
  if (isBinary(after) || (before && isBinary(before))) return head;
  const from = before ? `a/${path}` : "/dev/null";
  const patch = createTwoFilesPatch(from, `b/${path}`, before?.toString() ?? "", after.toString());
  return head + patch.slice(patch.indexOf("--- "));
}
