/*
 * Checks which payloads the timeline hides and which errors count as usage limits, by code or by
 * wording.
 */
import { expect, test } from "vitest";
import { hiddenAutoResume, isLimitError, limitRetryClientMsgId } from "./messageIds";

// The last id has the prefix behind "x_", so it shows that only the beginning of an id counts.
test.each<[string, Record<string, unknown>, boolean]>([
  ["a person's message", { clientMsgId: "m1", text: "go on" }, false],
  ["a resume after a switch", { clientMsgId: "wb_auto_resume_switch_7" }, true],
  ["a retry after a limit", { clientMsgId: limitRetryClientMsgId(12) }, true],
  ["a merge of subagents", { trigger: "subagents" }, true],
  ["a marked resume", { auto_resume: true }, true],
  ["a timer's message", { trigger: "timer", clientMsgId: "wb_timer_3" }, false],
  ["an id that only holds the prefix", { clientMsgId: "x_wb_auto_resume_" }, false],
])("hides %s: %s", (_name, payload, hidden) => {
  expect(hiddenAutoResume(payload)).toBe(hidden);
});

// The sentence about the head holds both "hit your" and "limit", but the pattern doesn't reach
// across the full stop between them.
test.each([
  [{ code: "rate_limited" }, true],
  [{ text: "You have hit your weekly usage limit" }, true],
  [{ text: "You hit your head. That is the limit" }, false],
  [{ text: "Rate-Limit reached" }, true],
  [{ text: "模型用量已达上限" }, true],
  [{ code: "internal", text: "disk full" }, false],
  [{}, false],
])("knows a limit error: %o", (error, limit) => {
  expect(isLimitError(error)).toBe(limit);
});
