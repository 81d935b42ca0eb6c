import { expect, test } from "vitest";
import { availableTabs, pickTab } from "./availableTabs";
import { diffRows, diffTotals, withCounts } from "./changes/diffRows";
import { filePreviewKind, initialFileView } from "./files/filePreview";

test("a session has the tabs that its project, place and agent allow, and always a browser", () => {
  const none = { subagents: false, project: false, cloud: false, sideChat: false };
  expect(availableTabs(none)).toEqual(["preview"]);
  const tabs = availableTabs({ ...none, project: true, cloud: true });
  expect(tabs).toEqual(["changes", "files", "preview", "computer"]);
  expect(pickTab(tabs, "files", "computer")).toBe("files");
  expect(pickTab(tabs, "subagents", "computer")).toBe("computer");
  expect(pickTab(tabs, undefined, "sidechat")).toBe("changes");
});

test("a file that is open shows its lines, and one without lines says so", () => {
  const patch = "diff --git a/a b/a\n--- a/a\n+++ b/a\n@@ -1 +1 @@\n-old\n+new\n";
  const files = [
    withCounts({ path: "a", patch }),
    withCounts({ path: "b.png", patch: "diff --git a/b.png b/b.png\n" }),
  ];
  expect(diffTotals(files)).toEqual({ files: 2, add: 1, del: 1 });
  const rows = diffRows(files, new Set(["a", "b.png"]));
  expect(rows.map((row) => (row.kind === "line" ? [row.line, row.edge] : row.kind))).toEqual([
    "file",
    ["hunk", "first"],
    ["del", undefined],
    ["add", "last"],
    "file",
    "empty",
  ]);
  expect(new Set(rows.map(({ key }) => key)).size).toBe(rows.length);
  expect(diffRows(files, new Set(["a"]))[1]).toBe(rows[1]);
});

test.each([
  ["site/Index.HTML", "markup", "source"],
  ["a.b/logo.svg", "markup", "source"],
  ["photo.JPEG", "binary", "preview"],
  ["paper.pdf", undefined, "source"],
  [".png", undefined, "source"],
  ["Makefile", undefined, "source"],
  ["a.html/readme", undefined, "source"],
])("%s is %s and opens as %s", (path, kind, view) => {
  expect(filePreviewKind(path, "android")).toBe(kind);
  expect(initialFileView(path, "android")).toBe(view);
});
