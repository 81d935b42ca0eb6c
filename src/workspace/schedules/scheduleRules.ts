import type { ScheduleSpec } from "@/core/contract/schedule";

/** After which runs the user hears of a task. */
export type NotifyChoice = "all" | "failures" | "off";

export const DEFAULT_NOTIFY: NotifyChoice = "failures";
export const LONGEST_NAME = 64;

type NotifyOn = NonNullable<ScheduleSpec["notify_on"]>;

export function notifyChoice(notifyOn: NotifyOn | undefined): NotifyChoice {
  if (notifyOn?.includes("completed")) return "all";
  return notifyOn?.includes("failed") ? "failures" : "off";
}

export function notifyOn(choice: NotifyChoice): NotifyOn {
  if (choice === "all") return ["completed", "failed"];
  return choice === "failures" ? ["failed"] : [];
}

/** `target` is the project that it runs in, or "session" for a timer. */
export function canSave(name: string, prompt: string, target: string | undefined): boolean {
  const { length } = name.trim();
  return length > 0 && length <= LONGEST_NAME && prompt.trim() !== "" && Boolean(target);
}

/** `projectCount` is -1 until the projects are there. */
export function needsProjectFirst(projectCount: number, sessionScoped: boolean): boolean {
  return !sessionScoped && projectCount === 0;
}
