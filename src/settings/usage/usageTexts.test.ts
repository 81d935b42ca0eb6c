import { expect, test } from "vitest";
import { fmtCost, modelRowMark, share, sourceLabel, sourceMark } from "./usageTexts";

const row = (key: string, provider?: string) => ({
  key,
  provider,
  tokens: 1,
  cost: 0,
  uncosted: 0,
});

test.each([
  [null, 2, "—"],
  [0, 0, "$0.00"],
  [1_250_000, 0, "$1.25"],
  [1_250_000, 2, "≈$1.25"],
])("a cost of %s with %i requests unpriced reads %s", (cost, uncosted, text) => {
  expect(fmtCost(cost, uncosted)).toBe(text);
});

test("a share of nothing has no text", () => {
  expect([share(1, 3), share(5, 0)]).toEqual(["33%", ""]);
});

test.each([
  ["platform", undefined, "{brand}", "corvane-color"],
  ["byok", undefined, "Your API keys", "key"],
  ["subscription", "claude", "Claude subscription", "pv-anthropic"],
  ["subscription", "copilot", "GitHub Copilot subscription", "repeat"],
  ["subscription", "constructor", "AI subscription", "repeat"],
  ["barter", undefined, "barter", "repeat"],
  ["", undefined, "Unknown", "repeat"],
])("the source %s of %s reads “%s”", (key, provider, label, mark) => {
  expect(sourceLabel(row(key, provider))).toBe(label);
  expect(sourceMark(row(key, provider)).name).toBe(mark);
});

test.each([
  ["anthropic/claude-sonnet-4", "pv-anthropic"],
  ["openai/o3-mini", "pv-openai"],
  ["deepseek/r1", "pv-deepseek"],
  ["my-gpt-proxy", "sparkles"],
  ["", "sparkles"],
])("the model “%s” has the mark %s", (key, mark) => {
  expect(modelRowMark(row(key)).name).toBe(mark);
});
