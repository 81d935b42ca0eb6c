import type { LocalPhoneState, LocalPush, LocalPushEvent } from "@/core/contract/localPush";
import { fieldsOf } from "@/core/contract/outsideData";

/** How a window of the app is reached. */
export type SendPush = (event: LocalPushEvent, push: LocalPush) => void;

/** What a phone's system does with pushes, for an app that runs in a browser. */
export class Phone {
  badge = 0;
  /** Pushes that came while no window was in front, the latest first. */
  tray: readonly LocalPush[] = [];
  /** By the id that each gave itself. */
  private readonly windows = new Map<string, { send: SendPush; inFront: boolean }>();

  /** Whether the user has the app before them. */
  get isInFront(): boolean {
    return [...this.windows.values()].some((window) => window.inFront);
  }

  /** A window is there until the returned function is called. */
  open(id: string, send: SendPush): () => void {
    const window = { send, inFront: false };
    this.windows.set(id, window);
    return () => {
      // The window may have connected anew before its old connection was missed.
      if (this.windows.get(id) === window) this.windows.delete(id);
    };
  }

  tell({ badge, window: id = "", inFront }: LocalPhoneState): void {
    if (badge !== undefined) this.badge = badge;
    const window = this.windows.get(id);
    if (window && inFront !== undefined) window.inFront = inFront;
  }

  receive(push: LocalPush): void {
    const { badge, dismiss_ref } = fieldsOf(push.wb);
    if (typeof badge === "number") this.badge = badge;
    if (dismiss_ref) this.tray = this.tray.filter(({ wb }) => fieldsOf(wb).ref !== dismiss_ref);
    if (!this.isInFront && !dismiss_ref) this.tray = [push, ...this.tray];
    for (const { inFront, send } of this.windows.values()) if (inFront) send("push", push);
  }

  /** The user presses one in the tray. False if no window is there to open it. */
  press(push: LocalPush): boolean {
    this.tray = this.tray.filter((one) => one !== push);
    const [window] = [...this.windows.values()].toReversed();
    window?.send("open", push);
    return window !== undefined;
  }
}
