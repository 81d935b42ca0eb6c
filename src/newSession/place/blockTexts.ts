/*
 * Turns the reasons why a place is blocked into text for the user. The tables map each reason to a
 * text key, and the functions translate it with the t they are given, so the tables themselves
 * don't depend on a language.
 */
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import type { NewSessionContext, NewSessionSelection } from "./placementContext";
import { type FolderBlock, type HostBlock, hostStatus, type SendState } from "./placementStatus";

type T = Translator["t"];

/**
 * The Record type demands an entry for each HostBlock, so a new reason without a text fails to
 * compile.
 */
const HOST_BLOCKS: Readonly<Record<HostBlock, string>> = {
  project_local_only: textKey(
    "This project is only on a device and can’t run on the cloud computer",
  ),
  no_local: textKey("Not available here"),
  feature_off: textKey("Running on your devices isn’t available for this account"),
  removed: textKey("Device removed"),
  offline: textKey("Device offline"),
  exec_disabled: textKey("Execution disabled"),
  not_on_device: textKey("This project is not on this device"),
  harness_unsupported: textKey("Running on a device supports only Radiza Duze for now"),
};

const FOLDER_BLOCKS: Readonly<Record<FolderBlock, string>> = {
  missing: textKey("Project not found"),
  no_device: textKey("This project has no recorded computer, so it can’t run"),
  device_removed: textKey("The device this project is on was removed"),
  device_unknown: textKey("Couldn’t load your devices"),
  feature_off: textKey("This project is only on another computer and can’t run here"),
};

export const hostBlockText = (block: HostBlock, t: T) => t(HOST_BLOCKS[block]);

export const folderBlockText = (block: FolderBlock, t: T) => t(FOLDER_BLOCKS[block]);

/** Why a message can't be sent to the selected place. */
export function sendBlockText(
  ctx: NewSessionContext,
  sel: NewSessionSelection,
  send: SendState & { ok: false },
  t: T,
): string {
  if (send.reason === "folder_unavailable") return folderBlockText(send.folder, t);
  if (send.reason === "device_offline") {
    return t("Device offline. Try again when it’s back online.");
  }
  // A send state of "host_unavailable" doesn't carry the exact reason, so it is worked out again
  // here. Pass the same ctx and sel that gave the send state, or the two may disagree; when
  // nothing is blocked any more, the general text is used.
  const { block } = hostStatus(ctx, sel.host, sel.projectId);
  return block
    ? hostBlockText(block, t)
    : t("The selected environment isn’t available. Choose another one");
}
