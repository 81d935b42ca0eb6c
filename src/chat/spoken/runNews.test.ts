import { eventsOf } from "@testing/sessionLog";
import { expect, test } from "vitest";
import { translatorFor } from "@/i18n/translator";
import { RowsDeriver } from "@/timeline/rows/rowsDeriver";
import { RunNews } from "./runNews";

type Entry = Parameters<typeof eventsOf>[0][number];

const status = (name: string, more = {}): Entry => ["status", { status: name, ...more }];
const ask = (approval_id: string): Entry => ["approval", { approval_id, kind: "permission" }];
const answer = (approval_id: string) =>
  status("approval_resolved", { approval_id, decision: "allow" });

const ASKED: Entry = ["message", { role: "user", text: "Tidy up" }];
const BEGUN = status("turn_started");
const WORK: Entry = ["tool", { tool: "Bash", tool_call_id: "t", phase: "started" }];
const DONE = status("turn_completed");
const STOPPED = status("turn_stopped", { reason: "user_stopped" });
const STEERED = status("turn_stopped", { reason: "steered" });
const EDIT = (from_seq: number, new_seq: number) =>
  status("messages_superseded", { superseded: { from_seq, new_seq, count: 1 } });

/** What is said when the chat is opened after the first events, and the others come one by one. */
function said(before: readonly Entry[], after: readonly Entry[]): string[] {
  const log = eventsOf([...before, ...after]);
  const rows = new RowsDeriver();
  rows.append(log.slice(0, before.length));
  const news = new RunNews(rows.rows);
  return log.slice(before.length).flatMap((event) => {
    rows.append([event]);
    return news.since(rows.rows, translatorFor("en"));
  });
}

const RUNNING = [ASKED, BEGUN, WORK];

test.each<[string, Entry[], Entry[], string[]]>([
  ["a new message, until its end", [], [...RUNNING, DONE], ["Processing", "Worked for 2s"]],
  ["a run that was under way", RUNNING, [WORK, DONE], ["Worked for 3s"]],
  ["a run that had ended", [...RUNNING, DONE], [], []],
  [
    "a request, and the work after it",
    RUNNING,
    [ask("a"), answer("a"), WORK, DONE],
    ["Needs your OK", "Processing", "Worked for 2s"],
  ],
  ["a request that waited already", [...RUNNING, ask("a")], [answer("a")], ["Processing"]],
  [
    "two requests side by side, as each waits for its answer",
    RUNNING,
    [ask("a"), ask("b"), answer("a"), answer("b")],
    ["Needs your OK", "Needs your OK", "Processing"],
  ],
  ["a stop", RUNNING, [STOPPED], ["Stopped · Worked for 2s"]],
  ["a failure", RUNNING, [status("run_failed")], ["Failed · Worked for 2s"]],
  [
    "a message that steers the agent",
    RUNNING,
    [ASKED, STEERED, BEGUN, WORK, DONE],
    ["Worked for 6s"],
  ],
  [
    "a message out of the queue",
    RUNNING,
    [DONE, ASKED, BEGUN, DONE],
    ["Worked for 2s", "Processing", "Worked for 1s"],
  ],
  [
    "an edit, which takes the last turn back",
    [ASKED, BEGUN, DONE, ...RUNNING],
    [DONE, EDIT(4, 9), ASKED, BEGUN],
    ["Worked for 2s", "Processing"],
  ],
])("of %s", (_case, before, after, texts) => {
  expect(said(before, after)).toEqual(texts);
});

test("what came while there was no connection is said as it stands, and rows made anew say nothing", () => {
  const missed = [ask("a"), answer("a"), DONE, ASKED, BEGUN, DONE, ...RUNNING, ask("b")];
  const log = eventsOf([...RUNNING, ...missed]);
  const rowsOf = (count: number) => {
    const rows = new RowsDeriver();
    rows.append(log.slice(0, count));
    return rows.rows;
  };
  const news = new RunNews(rowsOf(3));
  const english = translatorFor("en");
  expect(news.since(rowsOf(log.length), english)).toEqual(["Worked for 1s", "Needs your OK"]);
  expect(news.since(rowsOf(log.length), english)).toEqual([]);
});
