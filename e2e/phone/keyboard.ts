import type { Device } from "./device";
import type { Engine } from "./engine";
import { WINDOW } from "./layout";
import type { ViewNode, ViewTree } from "./viewTree";

const HEIGHT = 300;
/** How long an iPhone takes to tell that it has corrected a text. */
const CORRECTING_MS = 16;
/** In the usual window. */
export const KEYBOARD_TOP = WINDOW.height - HEIGHT;

/** The keyboard, which comes with the focus of a field and mostly goes with it. */
export class Keyboard {
  /**
   * The whole text as the keyboard offers to correct it. On an iPhone a press elsewhere accepts that, and
   * the app hears of the press first.
   */
  correction?: string;
  isOpen = false;
  private field?: ViewNode;

  constructor(
    private readonly device: Device,
    private readonly tree: ViewTree,
    private readonly engine: Pick<Engine, "after">,
    private readonly emit: (event: string, payload: object) => void,
  ) {}

  focus(field: ViewNode): void {
    if (this.field?.tag !== field.tag) {
      this.leave();
      this.field = field;
      this.tree.fireByUser(field, "topFocus");
    }
    if (!this.isOpen) this.tell("Show");
  }

  /** Android's Back closes it and leaves the field the focus. */
  putAway(): void {
    this.tell("Hide");
  }

  blur(field: ViewNode): void {
    if (this.field?.tag !== field.tag) return;
    this.leave();
    this.tell("Hide");
  }

  /** Types into the field, over what stands there. */
  type(field: ViewNode, text: string): void {
    this.focus(field);
    const eventCount = Number(this.tree.current(field)?.props.mostRecentEventCount ?? 0) + 1;
    this.tree.fireByUser(field, "topChange", { text, eventCount });
  }

  /**
   * Something else than the field is being pressed. The iPhone corrects the text meanwhile, however long
   * the app takes over the press.
   */
  pressedElsewhere(): void {
    const { field, correction } = this;
    this.correction = undefined;
    if (this.device.system !== "ios" || !field || correction === undefined) return;
    this.engine.after(CORRECTING_MS, () => {
      if (this.field?.tag === field.tag) this.type(field, correction);
    });
  }

  /** A field that is no longer there takes the keyboard along. */
  follow(): void {
    if (!this.field || this.tree.current(this.field)) return;
    this.field = undefined;
    this.tell("Hide");
  }

  /** An iPhone that is locked reports an open keyboard without height, at the top of the screen. */
  leftAlone(): void {
    if (!this.field || this.device.system !== "ios") return;
    const endCoordinates = { screenX: 0, screenY: 0, width: this.device.window.width, height: 0 };
    const event = { duration: 0, easing: "keyboard", endCoordinates };
    for (const name of ["keyboardWillShow", "keyboardDidShow"]) this.emit(name, event);
  }

  private leave(): void {
    const { field } = this;
    this.field = undefined;
    if (field) this.tree.fireByUser(field, "topBlur");
  }

  /** Only an iPhone says so before it happens. */
  private tell(change: "Show" | "Hide"): void {
    this.isOpen = change === "Show";
    const { system, window } = this.device;
    const screenY = change === "Show" ? window.height - HEIGHT : window.height;
    const endCoordinates = { screenX: 0, screenY, width: window.width, height: HEIGHT };
    const event = { duration: 0, easing: "keyboard", endCoordinates };
    if (system === "ios") this.emit(`keyboardWill${change}`, event);
    this.emit(`keyboardDid${change}`, event);
  }
}
