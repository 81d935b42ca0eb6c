import type { Session } from "@/core/contract/session";
import type { Account } from "../accounts/accounts";
import { isoTime } from "../clock";
import type { LocalService } from "../localService";
import { optionalText, type Params } from "../params";
import type { ServiceSession } from "./serviceSession";

/** What the record of a session says unless something else was chosen. */
export function sessionDefaults(account: Account, id: string, createdAt: string): Session {
  return {
    session_id: id,
    workspace_id: account.workspace_id,
    state: "idle",
    title: "",
    surface: "main",
    origin: "manual",
    pinned: false,
    spawned: false,
    standalone: true,
    control_epoch: 1,
    background_subagents: 0,
    control_side: "cloud",
    tool_exec_site: "cloud",
    run_location: "cloud",
    harness: "claude_code",
    model: "claude-sonnet-5",
    reasoning_effort: "medium",
    credential_source: "managed_quota_key",
    permission_mode: "auto",
    permission_cap: "full",
    context_tokens: 0,
    created_at: createdAt,
    updated_at: createdAt,
    last_activity_at: createdAt,
  };
}

const CHOSEN = [
  "harness",
  "model",
  "reasoning_effort",
  "credential_source",
  "permission_mode",
  "run_location",
  "exec_machine_id",
] as const;

export function newSession(
  { sessions, random, clock }: LocalService,
  account: Account,
  params: Params,
): ServiceSession {
  const fields = sessionDefaults(account, random.id("ses"), isoTime(clock.wall()));
  for (const name of CHOSEN) {
    const value = optionalText(params, name);
    if (value !== undefined) fields[name] = value;
  }
  const projectId = optionalText(params, "project_id");
  if (projectId !== undefined) {
    fields.project_id = projectId;
    fields.standalone = false;
  }
  return sessions.add(account.user_id, fields);
}
