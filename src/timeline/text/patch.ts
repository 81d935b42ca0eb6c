/** What git writes of a file before its lines, also where there are none, as of a renamed one. */
const FILE_HEADER =
  /^(?:\+\+\+|---|diff |index |(?:dis)?similarity index |(?:rename|copy) (?:from|to) |(?:old|new|new file|deleted file) mode |Binary files )/;

export type PatchLine = {
  kind: "meta" | "hunk" | "add" | "del" | "ctx";
  /** The whole line, its marker included. */
  text: string;
};

/** The lines of a unified diff, told apart for display. */
export function parsePatch(patch: string | undefined): PatchLine[] {
  if (!patch) return [];
  const lines = (patch.endsWith("\n") ? patch.slice(0, -1) : patch).split("\n");
  if (!lines.some(isHunkHeader)) {
    return lines.map((text) => ({ kind: isFileHeader(text) ? "meta" : kindInHunk(text), text }));
  }
  let inHunk = false;
  return lines.map((text) => {
    if (isHunkHeader(text)) {
      inHunk = true;
      return { kind: "hunk", text };
    }
    if (text.startsWith("diff ")) inHunk = false;
    // Inside a hunk "---" is a line that was taken out, and "\" tells of a missing last line feed.
    const isMeta = !inHunk || text.startsWith("\\");
    return { kind: isMeta ? "meta" : kindInHunk(text), text };
  });
}

export function diffStat(patch: string | undefined): { added: number; removed: number } {
  let added = 0;
  let removed = 0;
  for (const { kind } of parsePatch(patch)) {
    if (kind === "add") added++;
    else if (kind === "del") removed++;
  }
  return { added, removed };
}

function isHunkHeader(line: string): boolean {
  return line.startsWith("@@");
}

function isFileHeader(line: string): boolean {
  return FILE_HEADER.test(line);
}

function kindInHunk(line: string): "add" | "del" | "ctx" {
  if (line.startsWith("+")) return "add";
  return line.startsWith("-") ? "del" : "ctx";
}
