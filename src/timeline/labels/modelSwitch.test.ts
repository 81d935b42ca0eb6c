/*
 * Pins down the Chinese wording of a model switch, the note about compacting, and the renaming of
 * keys that belong to the plan.
 */
import { expect, it } from "vitest";
import { mswitchManagedAsPlus, mswitchNote, mswitchParts } from "./modelSwitch";

it.each<[Parameters<typeof mswitchParts>[0], string]>([
  [{ to: "Opus 5" }, "已切换到 Opus 5"],
  [{ to: "Opus 5", source: "Plus", compacted: true }, "已压缩对话，切换到 Opus 5 · Plus"],
  [{ to: "Opus 5", source: "BYOK", sourceOnly: true }, "已切换到 BYOK"],
  [{ to: "Opus 5", sourceOnly: true }, "已切换到 Opus 5"],
])("a switch in words: %j", (item, text) => {
  // The pieces carry their own blanks and separators, so plain joining must give the full
  // sentence.
  const { pre, name, post } = mswitchParts(item);
  expect(pre + name + post).toBe(text);
});

it.each([
  [{ compacted: false }, "上下文未压缩"],
  [{ compacted: false, compactResult: "skipped" }, ""],
  [{ compacted: true, compactResult: "context_too_large" }, "对话太长，未能压缩，建议新开会话"],
  [{}, ""],
])("what is noted about compacting: %j", (fields, note) => {
  // A missing compacted field is not the same as false: it adds no note.
  expect(mswitchNote({ to: "Opus 5", ...fields })).toBe(note);
});

it("a key that comes with the plan goes by the plan’s name", () => {
  const item = { to: "Opus 5", byokRef: "k1", source: "BYOK", sourceMsg: { zh: "钥", en: "Key" } };
  // sourceMsg has to go, or the old name would survive beside the new source.
  expect(mswitchManagedAsPlus(item, ["k1"])).toEqual({
    to: "Opus 5",
    byokRef: "k1",
    source: "Plus",
  });
  expect(mswitchManagedAsPlus(item, ["k2"])).toBe(item);
});
