import { expect, test } from "vitest";
import { iconXml } from "./iconSets";
import { connectorMark, harnessMark, vendorMark } from "./marks";

test.each([
  [vendorMark, "OpenAI", "pv-openai"],
  [vendorMark, "ByteDance", "pv-doubao"],
  [vendorMark, " openai", undefined],
  [vendorMark, "other", undefined],
  [vendorMark, "constructor", undefined],
  [vendorMark, undefined, undefined],
  [connectorMark, "  Google   Calendar ", "cn-google-calendar"],
  [connectorMark, "GitHub", "github"],
  [connectorMark, "google_drive", undefined],
  [connectorMark, "  ", undefined],
  [harnessMark, "Radiza Duze", "hn-claude"],
  [harnessMark, "deepseek_dsh", "hn-deepseek"],
  [harnessMark, "corvane", undefined],
])("%o of %o", (find, name, mark) => {
  expect(find(name)).toBe(mark);
});

test("icons are found by their exact name only", () => {
  expect(iconXml("arrowUp")).toContain('viewBox="0 0 24 24" fill="currentColor"><path d=');
  expect(iconXml("client-cloud")).toContain("<svg");
  for (const name of ["arrowup", "check ", "", "toString"]) expect(iconXml(name)).toBeNull();
});
