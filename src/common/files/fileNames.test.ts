import { expect, test } from "vitest";
import { fileNameOf, shortName, sizeText, typeOf, voiceName } from "./fileNames";
import { asRecoded, filesOfMedia } from "./pickedAssets";

const date = new Date(2026, 2, 4, 5, 6, 7);

test.each([
  [" plan.pdf ", "application/pdf", "plan.pdf"],
  ["  ", "image/jpeg", "IMG_20260304_050607.jpg"],
  [null, "image/avif", "IMG_20260304_050607.jpg"],
  [null, "video/quicktime", "VID_20260304_050607.mov"],
  [null, "audio/ogg", "AUD_20260304_050607.m4a"],
  [null, undefined, "IMG_20260304_050607.bin"],
])("picked as %j, a file of type %s is called %s", (name, type, expected) => {
  expect(fileNameOf(name, type, date)).toBe(expected);
});

test("a voice memo is named by its time", () => {
  expect(voiceName(date)).toBe("Voice_20260304_050607.m4a");
});

test.each([
  ["IMAGE/JPG", "a.png", "image/jpeg"],
  ["", "scan.2.JPG", "image/jpeg"],
  [undefined, "png", "application/octet-stream"],
  [undefined, "a.constructor", "application/octet-stream"],
])("type %j and name %s make %s", (type, name, expected) => {
  expect(typeOf(type, name)).toBe(expected);
});

test.each([
  ["abcdefghijklmnopqrst.png", "abcdefghijklmnopqrst.png"],
  ["abcdefghijklmnopqrstuvwxyz.png", "abcdefghijklmno…wxyz.png"],
  [`${"🌱".repeat(30)}.png`, `${"🌱".repeat(15)}…${"🌱".repeat(4)}.png`],
])("%s is shortened to %s", (name, expected) => {
  expect(shortName(name)).toBe(expected);
});

test("nameless pictures are numbered only when there are several", () => {
  const photo = { uri: "a", mimeType: "image/jpeg", fileSize: 0 };
  const named = { uri: "b", fileName: "b.HEIC", fileSize: 9 };
  expect(filesOfMedia([photo, named, { uri: "c", type: "video" }], date)).toEqual([
    { uri: "a", name: "IMG_20260304_050607_1.jpg", type: "image/jpeg" },
    { uri: "b", name: "b.HEIC", type: "image/heic", size: 9 },
    { uri: "c", name: "VID_20260304_050607_2.mp4", type: "video/mp4" },
  ]);
  expect(filesOfMedia([photo, named], date)[0]?.name).toBe("IMG_20260304_050607.jpg");
});

test.each([
  ["dial.2.HEIC", "image/heic", "dial.2.jpg", "image/jpeg"],
  ["dial", "image/webp", "dial.jpg", "image/jpeg"],
  [null, "image/gif", "IMG_20260304_050607.jpg", "image/jpeg"],
  ["dial.jpeg", "image/jpeg", "dial.jpeg", "image/jpeg"],
  ["dial.png", "image/png", "dial.png", "image/png"],
])("written anew, %j of type %s is %s, with its new size", (fileName, mimeType, name, type) => {
  const copy = asRecoded({ uri: "a", fileName, mimeType, fileSize: 9_000_000 }, 2_000_000);
  expect(filesOfMedia([copy], date)).toEqual([{ uri: "a", name, type, size: 2_000_000 }]);
});

test.each([
  [undefined, undefined],
  [0, undefined],
  [1, "1 KB"],
  [348_160, "340 KB"],
  [1_048_576, "1.0 MB"],
  [1_572_864, "1.5 MB"],
])("%j bytes read %j", (bytes, text) => {
  expect(sizeText(bytes)).toBe(text);
});
