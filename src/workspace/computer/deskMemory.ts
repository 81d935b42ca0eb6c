import { createDesktopRouteMemory } from "@/core/desktopShell/routeMemory";
import { SerialQueue } from "@/core/serialQueue";
import { signedInService } from "@/services/services";

/** Which computers of the signed-in user must be reached by the direct route for a while. */
export const deskRouteMemory = signedInService({
  create: () => createDesktopRouteMemory({ now: Date.now }),
});

/** What this device controls, shared by every screen that shows a desktop. */
export class DeskGrants {
  /** By workspace, the number of the grant that this device was last given. */
  readonly epochs = new Map<string, number>();
  /** By workspace, the grant that was handed back without the service hearing of it. */
  readonly unheard = new Map<string, number>();
  /**
   * Taking and handing back go to the service one after another: a late release would else end the
   * control that was taken after it.
   */
  readonly orders = new SerialQueue();
}

export const deskGrants = signedInService({ create: () => new DeskGrants() });
