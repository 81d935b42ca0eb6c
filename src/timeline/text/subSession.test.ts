/*
 * Checks how tool calls that start a sub-session are recognised, how the new session gets its
 * title and which tone its state gives.
 */
import { expect, test } from "vitest";
import { isSpawnTool, kidStatus, SUB_SESSION_MSG, spawnedKid } from "./subSession";

// The name may stand alone or behind the exact server prefix; a server whose name merely ends in
// "wb_sessions" doesn't count.
test.each([
  ["session_spawn", true],
  ["wb_sessions__session_spawn", true],
  ["mcp__wb_sessions__session_spawn", true],
  ["mcp__my_wb_sessions__session_spawn", false],
  ["session_spawn_list", false],
  [undefined, false],
])("a tool named %s starts a sub-session: %s", (tool, spawns) => {
  expect(isSpawnTool({ tool })).toBe(spawns);
});

test("a spawned session is named by its output, else its input, else its prompt", () => {
  const call = { tool_call_id: "t1", input: { title: "Asked", prompt: "  do it " } };
  // Encoded twice, so the output is a JSON string that itself holds JSON, and the title must still
  // be found in it.
  const output = JSON.stringify(JSON.stringify({ session_id: "ses_1", title: "Given" }));
  expect(spawnedKid({ ...call, output })).toEqual({
    key: "t1",
    sessionId: "ses_1",
    title: "Given",
  });
  // Output that isn't JSON gives no session id, and the title falls back to the input's.
  expect(spawnedKid({ ...call, output: "spawned" })).toEqual({ key: "t1", title: "Asked" });
  expect(spawnedKid({ tool_call_id: "t1", input: { prompt: " do it " } }).title).toBe("do it");
  expect(spawnedKid({ tool_call_id: "t1" })).toMatchObject({ titleMsg: SUB_SESSION_MSG });
});

// The last turn's outcome counts only once the session is idle: a running one reads "run" even
// after a failure, and a deleted one has no tone.
test.each([
  ["running", "failed", "run"],
  ["waiting", undefined, "wait"],
  ["idle", "failed", "bad"],
  ["idle", "interrupted", "stop"],
  ["idle", undefined, "ok"],
  ["deleted", "failed", undefined],
])("a session that is %s, last turn %s, reads %s", (state, last_turn_outcome, tone) => {
  expect(kidStatus({ session_id: "s", state, last_turn_outcome })?.tone).toBe(tone);
});
