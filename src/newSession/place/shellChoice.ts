import { isExecDevice, lastSeenMachine } from "@/data/account/machines";
import type { PlusUi } from "@/data/plan/plusSource";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import type { NewSessionPrefs, NewSessionPrefsPatch } from "@/services/remembered/newSessionPrefs";
import { whereDevices } from "./devices";
import type { NewSessionContext, NewSessionSelection } from "./placementContext";
import { hostStatus, newSessionSendState, type SendState } from "./placementStatus";
import { changeNewSession, reconcileNewSession, resolveNewSession } from "./selection";

/** The selection after the user's last pick, and which halves of it were picked by hand. */
export type NewSessionPick = { sel: NewSessionSelection; host: boolean; folder: boolean };

export type PickResult = { picked: NewSessionPick; writes: NewSessionPrefsPatch } | null;

type Grounds = {
  ctx: NewSessionContext;
  prefs?: NewSessionPrefs;
  /** The project and the device that the sheet was opened for. */
  entryProjectId?: string;
  execMachineId?: string;
  picked?: NewSessionPick;
  plus?: PlusUi;
};

type ShellChoice = {
  sel: NewSessionSelection;
  send: SendState;
  /** One of the user's devices is offline, and would be taken once it is back. */
  awaitsDevice: boolean;
};

/** The place that the sheet shows and sends to. */
export function shellChoice(grounds: Grounds): ShellChoice {
  const { ctx, prefs = {}, execMachineId, picked, plus } = grounds;
  const entryId = picked?.folder ? undefined : grounds.entryProjectId;
  const entry = entryId ? { projectId: entryId } : undefined;
  let { host, projectId } = picked
    ? reconcileNewSession(ctx, picked.sel, { entry: picked.sel.projectId === entryId })
    : resolveNewSession({ ...ctx, prefs, entry });
  let awaitsDevice = false;
  if (!picked?.host) {
    // A requested device stays selected even if it can't take the session, so that the sheet says
    // why.
    if (execMachineId) host = execMachineId;
    else if (!entry && host === CLOUD_HOST && plus === "none") {
      const device = usableDevice(ctx, projectId);
      if (device) host = device;
      else awaitsDevice = usableDevice(allAwake(ctx), projectId) !== undefined;
    }
  }
  const sel = { host, projectId };
  const send = newSessionSendState(ctx, sel);
  return {
    sel,
    send,
    awaitsDevice: awaitsDevice || (!send.ok && send.reason === "device_offline"),
  };
}

/** Null when the host can't be chosen. */
export function pickHost(
  ctx: NewSessionContext,
  current: NewSessionSelection,
  picked: NewSessionPick | undefined,
  host: string,
): PickResult {
  const { sel, writes } = changeNewSession(ctx, current, { host });
  if (sel === current) return null;
  return { picked: { sel, host: true, folder: picked?.folder ?? false }, writes };
}

/** Null when the folder can't be used. */
export function pickFolder(
  ctx: NewSessionContext,
  current: NewSessionSelection,
  picked: NewSessionPick | undefined,
  projectId: string | null,
  rememberedHost?: string,
): PickResult {
  const hostPicked = picked?.host ?? false;
  const options = { hostPicked, rememberedHost };
  const { sel, writes } = changeNewSession(ctx, current, { projectId }, options);
  if (sel === current) return null;
  return { picked: { sel, host: hostPicked, folder: true }, writes };
}

/** The device to offer in place of the cloud computer: of those that could, the one seen last. */
export function usableDevice(
  ctx: NewSessionContext,
  projectId?: string | null,
): string | undefined {
  const usable = whereDevices(ctx.machines ?? []).filter(
    ({ machine_id }) => !hostStatus(ctx, machine_id, projectId).block,
  );
  return lastSeenMachine(usable)?.machine_id;
}

/** Without revoked devices: it may be only their status that says so. */
const allAwake = (ctx: NewSessionContext): NewSessionContext => ({
  ...ctx,
  machines: ctx.machines?.filter(isExecDevice).map((each) => ({ ...each, status: "online" })),
});
