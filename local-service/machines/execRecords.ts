/*
 * Answers what was run on a machine by joining two sources: records stored for it, and records
 * worked out from the logs of the user's sessions there. The latter are derived anew on each call
 * and never stored, so they follow the session's log and state. Tool events are paired by call id,
 * a start opening a record and an end settling it.
 */
import type { ExecRecord, Machine } from "@/core/contract/machine";
import { fieldsOf } from "@/core/contract/outsideData";
import type { SessionEvent } from "@/core/contract/session";
import type { LocalService } from "../localService";
import type { ServiceSession } from "../sessions/serviceSession";

/** The tools that work on a machine, with the name of what they do there. */
const OPERATIONS = new Map([
  ["Bash", "exec"],
  ["Read", "read"],
  ["Edit", "edit"],
  ["Write", "write"],
]);

/** Sessions whose commands run on the machine; without one of their own it is the cloud computer. */
export function sessionsOn(
  { sessions }: LocalService,
  userId: string,
  { machine_id, kind }: Machine,
): ServiceSession[] {
  // A session that names a machine counts for that one alone, so it doesn't show up on the cloud
  // computer too.
  return sessions.ownedBy(userId).filter(({ record: { exec_machine_id } }) => {
    return exec_machine_id ? exec_machine_id === machine_id : kind === "cloud_vm";
  });
}

/** What agents did on a machine, the newest first: its own records and what its sessions tell. */
export function execRecords(service: LocalService, userId: string, machine: Machine): ExecRecord[] {
  const own = service.machines.of(userId).records.get(machine.machine_id) ?? [];
  // A project that isn't found gives an undefined name, which `recordsOf` turns into "" and
  // `begunBy` into the home folder.
  const told = sessionsOn(service, userId, machine).flatMap((session) =>
    recordsOf(session, service.projects.find(userId, session.projectId)?.record.name),
  );
  return [...own, ...told].sort((a, b) => Date.parse(b.started_at) - Date.parse(a.started_at));
}

function recordsOf({ id, log, state }: ServiceSession, folder = ""): ExecRecord[] {
  const records = new Map<unknown, ExecRecord>();
  for (const event of log.after(0)) {
    if (event.type !== "tool") continue;
    const { tool_call_id, phase, exit_code } = event.payload;
    // Looked up before a start is stored, so an end settles a record that an earlier event opened.
    // Ends of tools outside `OPERATIONS` find nothing and are skipped.
    const held = records.get(tool_call_id);
    const begun = phase === "started" ? begunBy(event, id, folder) : undefined;
    if (begun) records.set(tool_call_id, begun);
    if (!held || (phase !== "finished" && phase !== "failed")) continue;
    // A finished call with exit code 2 counts as failed, one with 0 or no code as ok.
    held.result = phase === "failed" || exit_code ? "failed" : "ok";
    if (typeof exit_code === "number") held.exit_code = exit_code;
  }
  // No end will be told for a call left open by a session that has stopped, so it reads as
  // interrupted.
  const isAtWork = state === "running" || state === "waiting";
  return [...records.values()].map((record) =>
    record.result === "running" && !isAtWork ? { ...record, result: "interrupted" } : record,
  );
}

function begunBy(
  { payload, created_at = "" }: SessionEvent,
  sessionId: string,
  folder: string,
): ExecRecord | undefined {
  // A tool without an entry here, such as one that touches no machine, yields no record.
  const op = OPERATIONS.get(String(payload.tool));
  const { command, file_path } = fieldsOf(payload.input);
  return op
    ? {
        record_id: `${sessionId}:${payload.tool_call_id}`,
        op,
        summary: String(command ?? file_path),
        result: "running",
        started_at: created_at,
        cwd: folder ? `~/projects/${folder}` : "~",
      }
    : undefined;
}
