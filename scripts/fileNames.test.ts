/*
 * Walks the source folders and reports paths that differ only in the case of their letters.
 */
import { readdirSync } from "node:fs";
import { expect, test } from "vitest";

const FOLDERS = ["src", "local-service", "testing", "e2e", "bench", "scripts"];

test("no import can mean two files on a Mac, whose disk takes big and small letters for the same", () => {
  const spellings = new Map<string, string>();
  const clashes: string[][] = [];
  for (const folder of FOLDERS) {
    for (const file of readdirSync(folder, { recursive: true, encoding: "utf8" })) {
      // `src/Row.web.tsx` and `src/Row.tsx` both become `src/Row`, as an import would name them.
      const imported = `${folder}/${file}`.replace(/(\.web|\.native)?\.tsx?$/, "");
      const known = spellings.get(imported.toLowerCase());
      // The same spelling twice is fine: those are one module's variants by platform.
      if (known && known !== imported) clashes.push([known, imported]);
      spellings.set(imported.toLowerCase(), imported);
    }
  }
  expect(clashes).toEqual([]);
});
