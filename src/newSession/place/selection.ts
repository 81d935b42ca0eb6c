import type { ParamsOf } from "@/core/contract/calls";
import type { ReasoningEffort } from "@/core/contract/values/sessions";
import type { RememberedPick } from "@/data/models/earlierPicks";
import { CLOUD_HOST, LOCAL_HOST } from "@/services/remembered/hosts";
import type { NewSessionPrefs, NewSessionPrefsPatch } from "@/services/remembered/newSessionPrefs";
import { normalizeHost } from "./devices";
import type { NewSessionContext, NewSessionSelection } from "./placementContext";
import {
  folderStatus,
  hostSelectable,
  hostStatus,
  newSessionSendState,
  preferredHost,
  type SendState,
} from "./placementStatus";

type Model = NewSessionPrefs["model"];

/** The efforts that a model allows; nothing where that isn't known. */
type EffortsFor = (model: Model) => readonly string[] | undefined;

/** What was remembered but can't be used. */
type Fallback = "projectId" | "host" | "model" | "effort";

type Beginning = {
  prefs: NewSessionPrefs;
  /** The project that the sheet was opened for. */
  entry?: { projectId: string };
  defaults?: RememberedPick;
  modelOk?: (model: NonNullable<Model>) => boolean;
  effortsFor?: EffortsFor;
};

export type ResolvedNewSession = NewSessionSelection &
  RememberedPick & { ready: boolean; fromEntry: boolean; fellBack: Fallback[]; send: SendState };

/** Where a sheet begins before anything is picked on it. */
export function resolveNewSession(ctx: NewSessionContext & Beginning): ResolvedNewSession {
  const fellBack: Fallback[] = [];
  const sel = firstPlace(ctx, fellBack);
  return {
    ...sel,
    ...firstModel(ctx, fellBack),
    ready: Boolean(ctx.machines && ctx.projects),
    fromEntry: Boolean(ctx.entry),
    fellBack,
    send: newSessionSendState(ctx, sel),
  };
}

function firstPlace(ctx: NewSessionContext & Beginning, fellBack: Fallback[]): NewSessionSelection {
  const { prefs, entry } = ctx;
  if (entry && folderStatus(ctx, entry.projectId).block !== "missing") {
    return { host: preferredHost(ctx, entry.projectId), projectId: entry.projectId };
  }
  const remembered = entry ? null : (prefs.projectId ?? null);
  const folder = folderStatus(ctx, remembered);
  if (folder.block || folder.offline) fellBack.push("projectId");
  if (folder.offline) {
    if (prefs.host && prefs.host !== CLOUD_HOST) fellBack.push("host");
    return { host: CLOUD_HOST, projectId: null };
  }
  const projectId = folder.block ? null : remembered;
  const host = usableHost(ctx, prefs.host, projectId);
  if (prefs.host && !host) fellBack.push("host");
  return { host: host ?? preferredHost(ctx, projectId), projectId };
}

function usableHost(ctx: NewSessionContext, host: string | undefined, projectId: string | null) {
  return host && !hostStatus(ctx, host, projectId).block ? normalizeHost(ctx, host) : undefined;
}

function firstModel(beginning: Beginning, fellBack: Fallback[]): RememberedPick {
  const { prefs, defaults, modelOk, effortsFor } = beginning;
  const isGone = prefs.model && modelOk?.(prefs.model) === false;
  if (isGone) fellBack.push("model");
  const model = (isGone ? undefined : prefs.model) ?? defaults?.model;
  const efforts = effortsFor?.(model);
  if (prefs.effort && !allowed(prefs.effort, efforts)) fellBack.push("effort");
  const effort = allowed(prefs.effort, efforts) ?? allowed(defaults?.effort, efforts);
  return { ...(model && { model }), ...(effort && { effort }) };
}

const allowed = (effort: ReasoningEffort | undefined, efforts: readonly string[] | undefined) =>
  effort && (efforts?.includes(effort) ?? true) ? effort : undefined;

/**
 * Keeps a picked selection valid while the lists arrive; the same object if it is. With `entry` the
 * project is the one the sheet was opened for, and stays even if blocked, so that the reason is seen.
 */
export function reconcileNewSession(
  ctx: NewSessionContext,
  sel: NewSessionSelection,
  { entry = false } = {},
): NewSessionSelection {
  const { block } = folderStatus(ctx, sel.projectId);
  const projectId = !block || (entry && block !== "missing") ? sel.projectId : null;
  const host = keptHost(ctx, sel.host, projectId);
  return host === sel.host && projectId === sel.projectId ? sel : { host, projectId };
}

const keptHost = (ctx: NewSessionContext, host: string, projectId: string | null) =>
  hostSelectable(ctx, host, projectId) ? normalizeHost(ctx, host) : preferredHost(ctx, projectId);

export type NewSessionChange =
  | { host: string }
  | { projectId: string | null }
  | { model: NonNullable<Model> }
  | { effort: ReasoningEffort };

type ChangeOptions = {
  /** While the user hasn't picked a host, it follows the folder. */
  hostPicked?: boolean;
  rememberedHost?: string;
  effort?: ReasoningEffort;
  effortsFor?: EffortsFor;
};

/** One change by the user, and what to remember of it. A refused place gives the same `sel` back. */
export function changeNewSession(
  ctx: NewSessionContext,
  sel: NewSessionSelection,
  change: NewSessionChange,
  options: ChangeOptions = {},
): { sel: NewSessionSelection; writes: NewSessionPrefsPatch; effort?: ReasoningEffort } {
  if ("host" in change) {
    const host = normalizeHost(ctx, change.host);
    if (!hostSelectable(ctx, host, sel.projectId)) return { sel, writes: {} };
    return { sel: { ...sel, host }, writes: { host } };
  }
  if ("projectId" in change) {
    const { projectId } = change;
    if (folderStatus(ctx, projectId).block) return { sel, writes: {} };
    if (options.hostPicked === false) {
      const remembered = usableHost(ctx, options.rememberedHost, projectId);
      const host = remembered ?? preferredHost(ctx, projectId);
      return { sel: { host, projectId }, writes: { projectId } };
    }
    const host = keptHost(ctx, sel.host, projectId);
    return { sel: { host, projectId }, writes: { projectId, ...(host !== sel.host && { host }) } };
  }
  if ("model" in change) {
    const { model } = change;
    const effort = allowed(options.effort, options.effortsFor?.(model));
    return { sel, effort, writes: effort === options.effort ? { model } : { model, effort } };
  }
  return { sel, effort: change.effort, writes: { effort: change.effort } };
}

/** The place as "session.CreateSession" takes it. A session on a device is still led from the cloud. */
export function newSessionLocation(
  host: string,
): Pick<ParamsOf<"session.CreateSession">, "run_location" | "exec_machine_id"> {
  if (host === LOCAL_HOST) return { run_location: "local" };
  if (host === CLOUD_HOST) return { run_location: "cloud" };
  return { run_location: "cloud", exec_machine_id: host };
}
