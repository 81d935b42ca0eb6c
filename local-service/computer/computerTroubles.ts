/*
 * Switches with which a test puts the desktops of all accounts into trouble: a state in which they
 * can't be seen, another device that interferes, pages without a picture, or broken streams. They
 * act on the same `Computer` objects that the operations use, so the next request or open page
 * meets the effect.
 */
import type { LocalService } from "../localService";
import type { TroubleSwitches } from "../subject";
import type { Computer } from "./computer";
import type { Computers } from "./computers";

export const computerTroubles: TroubleSwitches = {
  /** What the computers tell of their desktops; after `readyAfterMs` these are ready. */
  desktop(service, wanted: { state: Computer["state"]; readyAfterMs?: number }) {
    const { state, readyAfterMs } = wanted;
    const all = computersOf(service);
    for (const computer of all) computer.state = state;
    if (readyAfterMs === undefined) return;
    service.clock.scheduler.setTimeout(() => {
      for (const computer of all) computer.state = "ready";
    }, readyAfterMs);
  },

  /** Another device of each user. */
  otherDevice(service, does: "takes_control" | "hands_back") {
    for (const computer of computersOf(service)) {
      // Taking control raises the epoch, so links with an older one are no longer obeyed.
      // `endControl` asks for no device id and ends control whoever has it.
      if (does === "takes_control") computer.takeControl("another device");
      else computer.endControl();
    }
  },

  blankDesktops({ computers }, on: Computers["blank"]) {
    computers.blank = on;
  },

  /** What the open pages of desktops post now. */
  desktopPosts(service, message: object) {
    for (const computer of computersOf(service)) computer.post(message);
  },

  cutDesktops(service) {
    for (const computer of computersOf(service)) computer.cut();
  },
};

const computersOf = ({ accounts, computers }: LocalService) =>
  accounts.all.map(({ user_id }) => computers.of(user_id));
