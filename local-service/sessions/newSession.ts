/*
 * Puts together the record of a new session and adds it to the sessions. Defaults come first, then
 * the place from placeOf and the model choice, each replacing what it names. The project, machine
 * and model are looked up before sessions.add, so a refusal there leaves no session behind.
 */
import type { ParamsOf } from "@/core/contract/calls";
import type { Session } from "@/core/contract/session";
import type { Account } from "../accounts/accounts";
import { isoTime } from "../clock";
import type { LocalService } from "../localService";
import { flag, invalid, optionalText, type Sent } from "../params";
import type { ServiceSession } from "./serviceSession";

/** A session outside projects names one too: that of its working folder, which no list shows. */
export const placeIn = (project_id?: string): Pick<Session, "project_id" | "standalone"> => ({
  project_id: project_id ?? "prj_scratch",
  standalone: !project_id,
});

/** What the record of a session says unless something else was chosen. */
export function sessionDefaults(account: Account, id: string, createdAt: string): Session {
  // The epoch starts at 1, so the first model switch makes it 2. Calling placeIn without an id
  // gives the scratch project and standalone true.
  return {
    session_id: id,
    workspace_id: account.workspace_id,
    state: "idle",
    title: "",
    surface: "main",
    origin: "manual",
    pinned: false,
    spawned: false,
    ...placeIn(),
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

type NewSessionParams = Sent<ParamsOf<"session.CreateSession">>;

export function newSession(
  service: LocalService,
  account: Account,
  params: NewSessionParams,
): ServiceSession {
  const { sessions, models, random, clock } = service;
  const mode = optionalText(params, "permission_mode");
  if (mode === "full" && !flag(params, "confirm_full_access")) {
    throw invalid(params, "confirm_full_access");
  }
  const place = placeOf(service, account, params);
  const harness = optionalText(params, "harness") ?? "claude_code";
  const choice = models.of(account.user_id).requested(harness, params).fields;
  // Remembered only when the user named a model, so a fallback never replaces an earlier choice.
  if (params.model) models.of(account.user_id).lastChoice = choice;
  // The order of the spreads matters: place and choice have to follow the defaults that they
  // replace.
  return sessions.add(account.user_id, {
    ...sessionDefaults(account, random.id("ses"), isoTime(clock.wall())),
    ...place,
    ...choice,
    radazevid: flag(params, "radazevid") || undefined,
    permission_mode: mode ?? "full",
  });
}

/** The project and the machine, which must be the user's own and able to work. */
function placeOf(
  { projects, machines }: LocalService,
  { user_id }: Account,
  params: NewSessionParams,
): Partial<Session> {
  const project_id = optionalText(params, "project_id");
  const run_location = optionalText(params, "run_location") ?? "cloud";
  const exec_machine_id = optionalText(params, "exec_machine_id");
  // Called only so that it can refuse the project; the result isn't needed.
  if (project_id) projects.get(user_id, project_id);
  if (exec_machine_id) machines.of(user_id).checkReady(exec_machine_id);
  // With a machine the tools run on "local_device", and then a pending plan doesn't hold messages
  // back: mustWait looks for "cloud". Without project or machine the session is standalone and
  // runs its tools in the cloud.
  return {
    ...placeIn(project_id),
    run_location,
    exec_machine_id,
    tool_exec_site: exec_machine_id ? "local_device" : "cloud",
  };
}
