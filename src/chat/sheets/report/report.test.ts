/*
 * Checks the request that reportRequest builds: the note is trimmed, capped by character, and left
 * out when nothing remains.
 */
import { expect, test } from "vitest";
import { REPORT_NOTE_MAX, reportRequest } from "./report";

test.each([
  ["", undefined],
  [" \n ", undefined],
  ["  It names my neighbour.\n", "It names my neighbour."],
  [`${"🐈".repeat(REPORT_NOTE_MAX)}!`, "🐈".repeat(REPORT_NOTE_MAX)],
])(
  "a note goes along without the space around it, and not cut through a character",
  (text, note) => {
    const request = reportRequest("ses_1", 7, "other", text);
    // Strict equality would fail on a `note` key holding undefined, so the empty cases prove that
    // the key is absent.
    expect(request).toStrictEqual({
      target_type: "message",
      session_id: "ses_1",
      seq: 7,
      reason: "other",
      ...(note && { note }),
    });
  },
);
