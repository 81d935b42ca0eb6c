import { expect, test } from "vitest";
import { typeOf } from "@/common/files/fileNames";
import { translatorFor } from "@/i18n/translator";
import { admit, refusalText } from "./admission";
import { policyOf } from "./attachPolicy";

const MIB = 1024 * 1024;
const file = (name: string, size?: number) => ({ uri: name, name, type: typeOf("", name), size });
const both = [file("a.png"), file("b.pdf")];

function outcome(...args: Parameters<typeof admit>) {
  const { ok, refused } = admit(...args);
  return [ok.map(({ name }) => name).join(" "), refusalText(refused, translatorFor("en"))];
}

const DESKTOP = "For tasks running on your computer, add files in the desktop app";
const NO_IMAGES = "2 items weren’t added: This agent doesn’t support images";
const files = { supports_file_attachments: true };
const images = { supports_images: true };

test.each([
  [undefined, true, "a.png b.pdf", undefined],
  [files, false, "a.png b.pdf", undefined],
  [files, true, "", NO_IMAGES],
  [{ ...files, ...images }, true, "a.png", `“b.pdf” wasn’t added: ${DESKTOP}`],
  [images, false, "a.png", "“b.pdf” wasn’t added: File attachments aren’t supported yet"],
  [{}, false, "", NO_IMAGES],
])("an agent that can %j, local: %s, takes %j", (caps, local, taken, notice) => {
  expect(outcome([], both, policyOf(caps, local))).toEqual([taken, notice]);
});

test.each([
  [9, 1, [file("x.png", 5 * MIB + 1), file("a.png", 5 * MIB)], "Images can be up to 5 MB"],
  [9, 1, [file("a.png", 1), file("x.png", 1)], "Up to 10 attachments per message"],
  [
    4,
    24 * MIB,
    [file("x.png", 4 * MIB + 1), file("a.png", 4 * MIB)],
    "Attachments can total up to 100 MB",
  ],
])("beside %i files of %i bytes, a refused one takes no room", (count, size, picked, why) => {
  const listed = Array(count).fill({ file: file("old.pdf", size) });
  expect(outcome(listed, picked, policyOf(files, false))).toEqual([
    "a.png",
    `“x.png” wasn’t added: ${why}`,
  ]);
});
