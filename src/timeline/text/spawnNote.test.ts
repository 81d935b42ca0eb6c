/*
 * Checks parseSpawnNote on notes put together the way the service words them, from the title and
 * status to the summary of the last reply.
 */
import { expect, test } from "vitest";
import { parseSpawnNote, type SpawnNote } from "./spawnNote";

/**
 * The session's id is what stands between the prefix and the last colon, here "ses_1"; a title
 * equal to it is left out.
 */
const ID = "spawn-note:ses_1:42";
const note = (title: string, phrase: string, rest = "") => `〔子会话「${title}」${phrase}〕${rest}`;

// A title may hold "」" because it runs to the last one with a known phrase and "〕" behind it. In
// the reply without words, "***" is skipped as a rule and "..." loses all its dots, so no summary
// is set.
test.each<[string, string, SpawnNote]>([
  ["no note", "hello", {}],
  ["a finished session", note("Docs", "本轮已完成"), { title: "Docs", status: "done" }],
  [
    "a waiting session",
    note("Docs", "在等你处理（需要用户在子会话里答复）"),
    { title: "Docs", status: "waiting" },
  ],
  ["a change without a status", note("Docs", "状态有变化"), { title: "Docs" }],
  ["a title that is only the id", note("ses_1", "本轮已停止"), { status: "stopped" }],
  [
    "brackets in the title",
    note("a」本轮 b", "本轮运行失败"),
    { title: "a」本轮 b", status: "failed" },
  ],
  [
    "a reply that begins with a heading",
    note(
      "Docs",
      "本轮已完成",
      "最后回复：\n---\n## All `docs` are **up to date**.\nMore\n（session_id: ses_1）",
    ),
    { title: "Docs", status: "done", summary: "All docs are up to date" },
  ],
  [
    "a reply of several sentences",
    note(
      "Docs",
      "本轮已完成",
      "最后回复：- 已更新文档！还有两处…（已截断，可用 wb_sessions read 看全文）",
    ),
    { title: "Docs", status: "done", summary: "已更新文档" },
  ],
  [
    "a long reply",
    note("Docs", "本轮已完成", `最后回复：${"a".repeat(50)}`),
    { title: "Docs", status: "done", summary: `${"a".repeat(40)}…` },
  ],
  [
    "a reply without words",
    note("Docs", "本轮已完成", "最后回复：***\n..."),
    { title: "Docs", status: "done" },
  ],
])("reads %s", (_name, text, expected) => {
  expect(parseSpawnNote(text, ID)).toEqual(expected);
});
