import { createStore, type StoreApi } from "zustand/vanilla";
import { createDesktopRouteMemory } from "@/core/desktopShell/routeMemory";
import { SerialQueue } from "@/core/serialQueue";
import { signedInService } from "@/services/services";
import type { DeskControl } from "./deskControl";

/** Which computers of the signed-in user must be reached by the direct route for a while. */
export const deskRouteMemory = signedInService({
  create: () => createDesktopRouteMemory({ now: Date.now }),
});

/** What this device controls, shared by every screen that shows a desktop. */
export class DeskGrants {
  private readonly controls = new Map<string, StoreApi<DeskControl>>();
  /**
   * Taking and handing back go to the service one after another: a late release would else end the
   * control that was taken after it.
   */
  readonly orders = new SerialQueue();

  of(workspaceId: string): StoreApi<DeskControl> {
    const control = this.controls.get(workspaceId) ?? createStore<DeskControl>(() => ({}));
    this.controls.set(workspaceId, control);
    return control;
  }
}

export const deskGrants = signedInService({ create: () => new DeskGrants() });
