import { expect, test } from "vitest";
import type { DisplayRow, UserRow } from "@/timeline/rows/displayRow";
import { newestMessage } from "./newestMessage";

test("a retry says what the user said last, with its attachments, and no note", () => {
  const user = (key: string, fields: Partial<UserRow>): DisplayRow => ({
    key,
    kind: "user",
    turnId: "1",
    text: "",
    ...fields,
  });
  const image = { id: "att_1", kind: "image", name: "a.png", contentType: "image/png" };
  const rows = [
    user("1", { text: "Older" }),
    user("2", { attachments: [image] }),
    user("3", { text: "Every morning at five", noteLabel: "Schedule", autoResume: true }),
    user("4", { text: "Go on", autoResume: true }),
  ];
  expect(newestMessage(rows)).toEqual({
    text: "",
    attachments: [{ kind: "image", ref: "att_1", name: "a.png", content_type: "image/png" }],
  });
  expect(newestMessage(rows.slice(2))).toBeUndefined();
});
