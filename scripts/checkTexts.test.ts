/*
 * Pins down which texts `readTexts` takes as shown, which it faults, and when `samePlaceholders`
 * lets a translation differ.
 */
import { expect, test } from "vitest";
import { readTexts, samePlaceholders } from "./checkTexts";

const shownIn = (code: string) => readTexts("a.tsx", code).shown.map(({ text }) => text);

// The last row shows nothing: a member isn't a literal, `other` isn't a translating name, and a
// bare string isn't a call.
test.each([
  ['t("A")', ["A"]],
  ['const { t: say, tf } = useT(); say("A"); tf("{n} B", { n: "no text" })', ["A", "{n} B"]],
  ['import { textKey as key } from "@/i18n/textKey"; const rows = [{ title: key("A") }]', ["A"]],
  ['<Text>{texts.t(open ? "A" : (name ?? `B`))}</Text>', ["A", "B"]],
  ['t(row.title); other("A"); "t"', []],
])("%s shows %j", (code, texts) => {
  expect(shownIn(code)).toEqual(texts);
});

test("texts that can't be translated are faults, with their line", () => {
  // biome-ignore lint/suspicious/noTemplateCurlyInString: this is the source that is read
  const code = 'const a = 1;\nt(`${a} files`);\nt("files: " + a);';
  expect(readTexts("a.ts", code).faults.map(({ line }) => line)).toEqual([2, 3]);
});

test("only what no component draws from may import the current language", () => {
  const code = 'import { t } from "@/i18n/t";';
  const faulty = (file: string) => readTexts(file, code).faults.length > 0;
  // `Row.tsx` counts by its ending and `useRow.ts` by its name; `user.ts` has no capital after
  // "use".
  expect(["a/Row.tsx", "a/useRow.ts", "a/user.ts"].map(faulty)).toEqual([true, true, false]);
});

test("an entry holds its text's placeholders in any order", () => {
  // Names are sorted before they are compared, and `{brand}` is dropped first.
  expect(samePlaceholders("{n} in {name} of {brand}", "{name}：{n}")).toBe(true);
  expect(samePlaceholders("{n} in {name}", "{n}：{nmae}")).toBe(false);
});
