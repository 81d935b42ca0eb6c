import { expect, test } from "vitest";
import { translatorFor } from "@/i18n/translator";
import { admitFiles, admitNotice } from "./admitFiles";
import { typeOf } from "./fileNames";

const MIB = 1024 * 1024;
const file = (name: string, size?: number) => ({ uri: name, name, type: typeOf("", name), size });
const several = (count: number, size: number) => Array(count).fill(file("old.pdf", size));

test.each([
  [
    "sizes at the limits, and unknown ones",
    [],
    [file("a.png", 5 * MIB), file("b.heic", 25 * MIB), file("c.pdf")],
    ["a.png", "b.heic", "c.pdf"],
    undefined,
  ],
  [
    "one byte more",
    [],
    [file("a.png", 5 * MIB + 1), file("b.pdf", 25 * MIB + 1)],
    [],
    "“a.png” is over 5 MB; “b.pdf” is over 25 MB",
  ],
  [
    "more than there are places",
    several(9, 1),
    [file("a.png", 1), file("b.png", 1), file("c.png", 1)],
    ["a.png"],
    "Up to 10 attachments per message",
  ],
  [
    "a small file after one that passes the total",
    several(4, 24 * MIB),
    [file("a.pdf", 4 * MIB + 1), file("b.pdf", 4 * MIB)],
    ["b.pdf"],
    "Attachments are over 100 MB in total",
  ],
])("%s", (_name, staged, picked, admitted, notice) => {
  const admission = admitFiles(staged, picked);
  expect(admission.ok.map(({ name }) => name)).toEqual(admitted);
  expect(admitNotice(admission, translatorFor("en"))).toBe(notice);
});
