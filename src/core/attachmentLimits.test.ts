/*
 * Checks which refusal reasons get a text for the user and which get none.
 */
import { expect, test } from "vitest";
import { attachmentErrorMsg, attachmentErrorText } from "./attachmentLimits";

test("a missing capability is told only when it is the one for files", () => {
  const reason = "capability_not_available";
  expect(attachmentErrorMsg(reason, { capability: "supports_file_attachments" })?.en).toBe(
    "Your cloud server needs an upgrade to send files",
  );
  expect(attachmentErrorMsg(reason, { capability: "other" })).toBeUndefined();
  expect(attachmentErrorMsg(reason)).toBeUndefined();
});

test("a reason that isn't about attachments has no text", () => {
  expect(attachmentErrorText("attachments_too_large")).toBe("附件合计不超过 100 MB");
  // `constructor` is a name that plain objects inherit: a bare lookup in the table would find a
  // function there.
  for (const reason of [undefined, "", "expired", "constructor"]) {
    expect(attachmentErrorText(reason, {}, "en")).toBeUndefined();
  }
});
