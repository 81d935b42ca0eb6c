import type { Session } from "@/core/contract/session";
import type { Account } from "../accounts/accounts";
import { isoTime } from "../clock";
import type { LocalService } from "../localService";
import { flag, optionalText, type Params } from "../params";
import { ServiceError } from "../serviceError";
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

const textsOf = (params: Params, names: readonly string[]): Record<string, string> =>
  Object.fromEntries(
    names.flatMap((name) => {
      const value = optionalText(params, name);
      return value === undefined ? [] : [[name, value]];
    }),
  );

export function newSession(
  service: LocalService,
  account: Account,
  params: Params,
): ServiceSession {
  const { sessions, models, random, clock } = service;
  const mode = optionalText(params, "permission_mode");
  if (mode === "full" && !flag(params, "confirm_full_access")) {
    throw new ServiceError("INVALID_ARGUMENT", { field: "confirm_full_access" });
  }
  const place = placeOf(service, account, params);
  const harness = optionalText(params, "harness") ?? "claude_code";
  const choice = models.of(account.user_id).requested(harness, params).fields;
  if (params.model) models.of(account.user_id).lastChoice = choice;
  return sessions.add(account.user_id, {
    ...sessionDefaults(account, random.id("ses"), isoTime(clock.wall())),
    ...place,
    ...choice,
    ...(flag(params, "radazevid") && { radazevid: true }),
    permission_mode: mode ?? "full",
  });
}

/** The project and the machine, which must be the user's own and able to work. */
function placeOf(
  { projects, machines }: LocalService,
  { user_id }: Account,
  params: Params,
): Partial<Session> {
  const place = textsOf(params, ["project_id", "run_location", "exec_machine_id"]);
  const { project_id, exec_machine_id } = place;
  if (project_id) projects.get(user_id, project_id);
  if (exec_machine_id) machines.of(user_id).checkReady(exec_machine_id);
  return {
    ...place,
    standalone: !project_id,
    ...(exec_machine_id && { tool_exec_site: "local_device" }),
  };
}
