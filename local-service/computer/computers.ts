import { randomUUID } from "node:crypto";
import type { DesktopLink } from "@/core/contract/preview";
import { PerUser } from "../perUser";
import type { Computer } from "./computer";

/** What a host leads to: a computer's desktop, with control if it still has that epoch. */
export type Door = { computer: Computer; route: "relay" | "direct"; epoch?: number };

/** The computers of all users, and the hosts under which their desktops can be reached. */
export class Computers extends PerUser<Computer> {
  /** On which routes the pages stay without a picture. */
  blank: "never" | "relay" | "always" = "never";
  private readonly doors = new Map<string, Door>();

  /** Its address has a host of its own, and whoever knows it is let in. */
  open(origin: string, door: Door): DesktopLink {
    const label = randomUUID();
    this.doors.set(label, door);
    return {
      url: `http://${label}.localhost:${new URL(origin).port}/`,
      route: door.route,
      mode: door.epoch === undefined ? "view" : "control",
      control_epoch: door.epoch,
    };
  }

  isBlank({ route }: Door): boolean {
    return this.blank === "always" || this.blank === route;
  }

  behind(label: string): Door | undefined {
    return this.doors.get(label);
  }
}
