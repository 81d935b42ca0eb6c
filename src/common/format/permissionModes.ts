import type { Session } from "@/core/contract/session";
import { type PermissionMode, PermissionModeValues } from "@/core/contract/values/sessions";
import type { IconName } from "@/design/icons/iconSets";
import { textKey } from "@/i18n/textKey";
import type { NewSessionDraft } from "@/services/remembered/newSessionDraft";
import { oneOf } from "@/services/remembered/storedRecord";

/** The texts are keys; a description goes through `localizeWhere` before it is translated. */
export type PermissionText = { icon: IconName; title: string; description: string };
export type PermissionEntry = PermissionText & { value: PermissionMode };

const ENTRIES: Readonly<Record<PermissionMode, PermissionEntry>> = {
  ask: {
    value: "ask",
    icon: "hand",
    title: textKey("Ask for approval"),
    description: textKey("Always ask before editing outside the environment or using the internet"),
  },
  auto: {
    value: "auto",
    icon: "shield",
    title: textKey("Approve for me"),
    description: textKey("Only ask for actions detected as potentially unsafe"),
  },
  full: {
    value: "full",
    icon: "shield-full",
    title: textKey("Full access"),
    description: textKey("Unrestricted internet and file access inside the cloud environment"),
  },
};

/** From the most careful to the freest. */
export const PERMISSION_MODES: readonly PermissionEntry[] = Object.values(ENTRIES);

export const permissionTitle = (mode: PermissionMode | undefined): string =>
  mode ? ENTRIES[mode].title : textKey("Other");

/** What full access lets the agent do. */
export const PERMISSION_RISKS: readonly PermissionText[] = [
  {
    icon: "folder",
    title: textKey("Files and folders"),
    description: textKey(
      "Read, create, modify, upload or delete any file in the cloud environment",
    ),
  },
  {
    icon: "terminal",
    title: textKey("Terminal commands"),
    description: textKey("Run commands, install software and change the environment setup"),
  },
  {
    icon: "globe",
    title: textKey("Internet and connected services"),
    description: textKey("Visit websites, send data, and push code through your connected GitHub"),
  },
];

export function permissionChipIcon(mode: PermissionMode | undefined): IconName {
  return mode === "full" ? "shield-full" : "shield";
}

/** Undefined for a mode that isn't known here: nobody can tell what it allows. */
export function currentPermission(session: Session | undefined): PermissionMode | undefined {
  return oneOf(PermissionModeValues, session?.permission_mode || "ask");
}

/** A session that is created without a mode gets full access from the service. */
export function newSessionPermission(
  draft: Pick<NewSessionDraft, "permission_mode">,
): PermissionMode {
  return draft.permission_mode ?? "full";
}

export function needsConfirm(
  target: PermissionMode,
  current: PermissionMode | undefined,
  local: boolean,
): boolean {
  return local && target === "full" && current !== "full";
}

/** The machine's policy rules the mode out. A cap that isn't known here counts as the strictest. */
export function cappedOut(mode: PermissionMode, cap: string | undefined): boolean {
  if (mode === "ask" || !cap || cap === "full") return false;
  return cap !== "auto" || mode === "full";
}

/** Takes and gives an English text: the dictionary holds both forms. */
export function localizeWhere(text: string, local: boolean): string {
  if (!local) return text;
  return text
    .replace("inside the cloud environment", "on this device")
    .replace("in the cloud environment", "on this device");
}
