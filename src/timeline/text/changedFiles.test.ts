import { expect, test } from "vitest";
import { groupByRoot } from "./changedFiles";

test("files are grouped by their top folder", () => {
  const files = ["src/b.txt", "README", "src/a.txt", "/abs"].map((path) => ({ path }));
  expect(groupByRoot(files, "en")).toEqual([
    { name: "src", files: [{ path: "src/a.txt" }, { path: "src/b.txt" }] },
    { name: "Project root", files: expect.arrayContaining([{ path: "README" }, { path: "/abs" }]) },
  ]);
});
