import { expect, test } from "vitest";
import { type RegroupRecord, regroupNote, regroupNoteMsg } from "./regroupNote";

test.each<[RegroupRecord, string]>([
  [
    { kind: "moved_run" },
    "Moved to another project. New messages run in this project; files in the old scratch folder aren’t brought over.",
  ],
  [{ kind: "returned", to_group: "p1" }, "Moved back to Web."],
  [{ kind: "to_recent", from_group: "none" }, "Moved out of the original project into Recents."],
  [
    { kind: "to_recent", from_group: "p1", run_project_id: "p2" },
    "Moved out of Web into Recents. Work continues in the original project’s folder and branch.",
  ],
  [{ kind: "regrouped", to_group: "p1" }, "Filed under Web. Only the sidebar grouping changed."],
  [
    { kind: "new_kind", to_group: "p1", run_project_id: "p1" },
    "Filed under Web. Only the sidebar grouping changed; work continues in Web’s folder and branch.",
  ],
])("words %j", (record, en) => {
  const note = regroupNote(record);
  const names: Record<string, string> = { p1: "Web" };
  expect(note && regroupNoteMsg(note, (id) => names[id]).en).toBe(en);
});

test("a move that takes another back has no note", () => {
  expect(regroupNote({ kind: "regrouped", undo_of_seq: 4 })).toBeUndefined();
  expect(regroupNote(undefined)).toBeUndefined();
});
