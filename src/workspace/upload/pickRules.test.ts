/*
 * Checks which picked files stay behind, what the others are called in the archive and what stops
 * a selection as a whole. The tables feed single paths and names to the pure functions. The other
 * tests send made-up files through pickDocs and hand its result to pickProblem or suggestName, so
 * filtering, renaming and summing are tried together.
 */
import { expect, test } from "vitest";
import {
  destDir,
  excludeByPath,
  pickDocs,
  pickProblem,
  safeName,
  suggestName,
  UPLOAD_LIMITS,
} from "./pickRules";
import { fitName } from "./tar";

const file = (name: string, size?: number) => ({ uri: name, name, type: "", size });

// Whole names are looked up before the ".env" beginning, so ".envrc" is sensitive but ".env.local"
// an env_file. ".pem" passes because its only dot comes first, which leaves no extension.
// "constructor" would trip a lookup in a plain object.
test.each([
  [".env", "sensitive"],
  [".envrc", "sensitive"],
  [".env.local", "env_file"],
  ["prod.env", "env_file"],
  ["ID_RSA", "sensitive"],
  ["id_rsa.pub", undefined],
  ["cert.PEM", "private_key"],
  [".pem", undefined],
  ["store.p12", "certificate"],
  ["node_modules", "node_modules"],
  ["src/node_modules/lib/readme.txt", "node_modules"],
  ["a/.git/config", "git_dir"],
  ["\\home\\.ssh\\known_hosts", "sensitive"],
  ["constructor", undefined],
  ["/", undefined],
])("%s is left out as %s", (path, rule) => {
  expect(excludeByPath(path)).toBe(rule);
});

test.each([
  ["a/b\\\\c", "a-b-c"],
  [" \0 ", "file"],
  ["..", "file"],
])("%j is packed as %s", (name, safe) => {
  expect(safeName(name)).toBe(safe);
});

// The limit is 100 bytes, not characters: ".txt" takes 4 and leaves 96, which is 48 of the
// two-byte "é". An extension over 16 bytes is cut like the rest of the name.
test.each([
  [`${"x".repeat(120)}.txt`, `${"x".repeat(96)}.txt`],
  [`${"é".repeat(60)}.pdf`, `${"é".repeat(48)}.pdf`],
  ["😀".repeat(26), "😀".repeat(25)],
  [`a.${"b".repeat(120)}`, `a.${"b".repeat(98)}`],
  ["n".repeat(100), "n".repeat(100)],
])("%s fits into the archive", (name, fitted) => {
  expect(fitName(name)).toBe(fitted);
});

test("files of one name stay apart, also where only their beginnings fit", () => {
  const long = "x".repeat(99);
  const names = (...given: string[]) =>
    pickDocs(given.map((name) => file(name, 1))).included.map(({ path }) => path);
  // Case is ignored, so "A.TXT" becomes "A (2).txt", and the third file then finds its own name
  // taken.
  expect(names("a.txt", "A.TXT", "a (2).txt")).toEqual(["a.txt", "A (2).txt", "a (2) (2).txt"]);
  expect(names("report", "report", ".bashrc", ".bashrc")).toEqual([
    "report",
    "report (2)",
    ".bashrc",
    ".bashrc (2)",
  ]);
  const stored = names(`${long}1.txt`, `${long}2.txt`, `${long}3.txt`).map((name) => fitName(name));
  expect(stored).toEqual([
    `${"x".repeat(96)}.txt`,
    `${"x".repeat(92)} (2).txt`,
    `${"x".repeat(92)} (3).txt`,
  ]);
});

test("the limits themselves are allowed, and what passes them is named", () => {
  const { fileBytes, totalBytes, files } = UPLOAD_LIMITS;
  const key = (...sizes: number[]) =>
    pickProblem(pickDocs(sizes.map((size, index) => file(`${index}`, size))))?.key;
  // 2048 MB / 100 MB is 20.48, and Array.from drops the fraction: 20 full files and a rest of 48
  // MB meet the total exactly.
  const full = Array.from({ length: totalBytes / fileBytes }, () => fileBytes);
  const rest = totalBytes - full.length * fileBytes || fileBytes;
  expect(key(...full, rest)).toBeUndefined();
  expect(key(...full, rest, 1)).toMatch(/over 2 GB/);
  expect(key(fileBytes + 1)).toMatch(/over 100 MB/);
  const many = Array.from({ length: files }, () => 0);
  expect(key(...many)).toBeUndefined();
  expect(key(...many, 0)).toMatch(/Too many/);
});

test("an unknown size, and a choice of nothing but secrets, say so", () => {
  const problem = (...given: Parameters<typeof file>[]) =>
    pickProblem(pickDocs(given.map((each) => file(...each))));
  expect(problem(["a", 1], ["b"])).toMatchObject({ vars: { name: "b" } });
  expect(problem(["server.key", 1])?.key).toMatch(/skipped for safety/);
  expect(problem()?.key).toBe("No files picked.");
});

test.each([
  ["../x", "-x"],
  [". ..", "upload"],
  ["...", "upload"],
  ["Holiday: part 1/2", "Holiday: part 1-2"],
])("the folder for %j is %s", (name, folder) => {
  expect(destDir(name)).toBe(folder);
});

test("the project is named after its only file, else after the time", () => {
  // Month 1 is February. The date is built and read in the same local zone, so the machine's zone
  // doesn't matter.
  const name = (...names: string[]) =>
    suggestName(pickDocs(names.map((each) => file(each, 1))).included, new Date(2026, 1, 3, 9, 5));
  expect(name("report.final.pdf")).toBe("report.final");
  expect(name("a", "b")).toBe("Upload 02-03 09:05");
});
