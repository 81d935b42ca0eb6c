import { expect, test } from "vitest";
import { type ApprovalRecord, approvalAnswerer, approvalRecordHeadMsg } from "./approvalHead";

test.each([
  ["u1", "u1", "self"],
  ["u1", "u2", "user"],
  ["u1", undefined, "user"],
  ["runner", "u1", "runner"],
  ["", "u1", undefined],
])("an answer by %j to %j", (by, me, answerer) => {
  expect(approvalAnswerer(by, me)).toBe(answerer);
});

test.each<[ApprovalRecord, string]>([
  [{}, "Resolved"],
  [{ voided: true }, "This turn ended; the request is no longer active"],
  [{ decision: "allow", scope: "session", by: "self" }, "You allowed for this task"],
  [{ decision: "allow", auto: true }, "Allowed by this task’s rule"],
  [
    { decision: "allow", scope: "session", auto: true, by: "user" },
    "Allowed similar actions for this task",
  ],
  [{ decision: "deny", by: "system" }, "Auto-denied"],
  [{ decision: "answer", by: "local" }, "Replied on this computer"],
])("%j reads %j", (record, en) => {
  expect(approvalRecordHeadMsg(record).en).toBe(en);
});
