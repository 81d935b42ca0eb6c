import { type Zippable, zipSync } from "fflate";
import type { ProjectFiles } from "../projects/projectFiles";

const DEPENDENCIES = ["node_modules", ".venv"];

/** What a package leaves out: settings with secrets in them, and what can be installed again. */
function isLeftOut(path: string): boolean {
  const parts = path.split("/");
  return (
    /^\.env(?!\.example$)/.test(parts.at(-1) ?? "") ||
    parts.some((part) => DEPENDENCIES.includes(part))
  );
}

/** A ZIP of the project's files as they are now. */
export function packFiles(files: ProjectFiles, now: number): Buffer {
  const packed: Zippable = {};
  for (const path of files.paths()) if (!isLeftOut(path)) packed[path] = files.read(path);
  return Buffer.from(zipSync(packed, { mtime: now }));
}
