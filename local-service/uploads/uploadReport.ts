import type { UploadReport } from "@/core/contract/upload";
import type { ArchivedFile } from "./archive";

const PRIVATE_KEY = /^\s*-----BEGIN [A-Z ]*PRIVATE KEY-----/;

const isKey = ({ content }: ArchivedFile) =>
  PRIVATE_KEY.test(content.subarray(0, 200).toString("latin1"));

/** Sorts out what the project doesn't get, and tells what the rest amounts to. */
export function examine(files: readonly ArchivedFile[], mostBytes: number) {
  const included = files.filter((file) => !isKey(file));
  const sizeOf = (some: readonly ArchivedFile[]) =>
    some.reduce((sum, { content }) => sum + content.length, 0);
  const included_bytes = sizeOf(included);
  const report: UploadReport = {
    included_files: included.length,
    included_bytes,
    excluded: files.filter(isKey).map(({ name }) => ({ path: name, rule: "private_key_content" })),
  };
  if (included_bytes <= mostBytes) return { included, report };

  const folderOf = ({ name }: ArchivedFile) => name.slice(0, name.lastIndexOf("/"));
  const largest_dirs = [...new Set(included.map(folderOf))]
    .map((path) => ({ path, inside: included.filter((file) => folderOf(file) === path) }))
    .map(({ path, inside }) => ({ path, bytes: sizeOf(inside), files: inside.length }))
    .sort((a, b) => b.bytes - a.bytes)
    .slice(0, 5);
  return { included: [], report: { ...report, violation: "total_bytes", largest_dirs } };
}
