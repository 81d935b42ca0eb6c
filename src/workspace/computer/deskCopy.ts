import type { KeyedMsg } from "@/common/format/keyedMsg";
import type { DesktopTask } from "@/core/contract/preview";
import { hasPlus, type PlusUi } from "@/data/plan/plusSource";
import type { IconName } from "@/design/icons/iconSets";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import type { DeskPhase } from "./deskPhase";

/** What lies over the desktop while it can't be seen. */
export type DeskCopy = {
  /** Without one a spinner shows. */
  icon?: IconName;
  title: string;
  sub: string;
  retry?: boolean;
};

export const DESK_COPY: Readonly<Record<Exclude<DeskPhase, "ok" | "taken">, DeskCopy>> = {
  conn: { title: textKey("Connecting…"), sub: textKey("Opening the live view") },
  reconn: { title: textKey("Reconnecting…"), sub: textKey("Showing the last frame") },
  fail: {
    icon: "wifiOff",
    title: textKey("Can’t connect right now"),
    sub: textKey("Still trying for over 30 seconds. The agent keeps working."),
    retry: true,
  },
  limited: {
    icon: "warn",
    title: textKey("Live view limit reached"),
    sub: textKey("Too many open views or too much traffic. Close one, then retry."),
    retry: true,
  },
  prep: { title: textKey("Preparing the computer…"), sub: textKey("Usually under a minute") },
  late: {
    icon: "clock",
    title: textKey("Taking longer than usual"),
    sub: textKey("The computer is still starting up."),
    retry: true,
  },
  unsup: {
    icon: "info",
    title: textKey("Live view needs an update"),
    sub: textKey(
      "This computer’s version doesn’t support it yet. It updates at the next maintenance.",
    ),
  },
  off: {
    icon: "desktop",
    title: textKey("The cloud computer is stopped"),
    sub: textKey("The screen shows up here once it’s running again."),
  },
  none: {
    icon: "desktop",
    title: textKey("No cloud computer yet"),
    sub: textKey("The screen shows up here once you have a cloud computer."),
  },
};

/** Nothing while the desktop itself is to be seen. `early`: nobody has waited for it for long. */
export function deskCopy(
  phase: DeskPhase,
  plus: PlusUi | undefined,
  early = false,
): DeskCopy | undefined {
  if (phase === "ok" || phase === "taken") return undefined;
  const copy = DESK_COPY[phase];
  // Some failures are certain at once.
  if (phase === "fail" && early) return { ...copy, sub: textKey("The agent keeps working.") };
  return phase === "off" && hasPlus(plus)
    ? { ...copy, sub: textKey("Start it from Plus to see the screen.") }
    : copy;
}

/** What to say of the agents' tasks before the user takes mouse and keyboard. */
export function takeoverMessage(
  tasks: readonly DesktopTask[],
  untitled: string,
): KeyedMsg | undefined {
  if (tasks.length === 0) return undefined;
  const list = tasks.map(({ title }) => title || untitled).join(", ");
  const key = counted(
    tasks.length,
    textKey("1 running task keeps going while you control the computer: {list}."),
    textKey("{n} running tasks keep going while you control the computer: {list}."),
  );
  return { key, vars: { n: tasks.length, list } };
}
