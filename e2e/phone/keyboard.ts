import type { System } from "./device";
import { WINDOW } from "./layout";
import type { ViewNode, ViewTree } from "./viewTree";

const HEIGHT = 300;
export const KEYBOARD_TOP = WINDOW.height - HEIGHT;

const frame = (y: number) => ({ screenX: 0, screenY: y, width: WINDOW.width, height: HEIGHT });

/** The keyboard, which is there as long as a field has the focus. */
export class Keyboard {
  private field?: ViewNode;

  constructor(
    private readonly system: System,
    private readonly tree: ViewTree,
    private readonly emit: (event: string, payload: object) => void,
  ) {}

  focus(field: ViewNode): void {
    if (this.field?.tag === field.tag) return;
    const wasShown = this.field !== undefined;
    this.leave();
    this.field = field;
    this.tree.fireByUser(field, "topFocus");
    if (!wasShown) this.tell("Show", KEYBOARD_TOP);
  }

  blur(field: ViewNode): void {
    if (this.field?.tag !== field.tag) return;
    this.leave();
    this.tell("Hide", WINDOW.height);
  }

  /** A field that is no longer there takes the keyboard along. */
  follow(): void {
    if (!this.field || this.tree.current(this.field)) return;
    this.field = undefined;
    this.tell("Hide", WINDOW.height);
  }

  private leave(): void {
    const { field } = this;
    this.field = undefined;
    if (field) this.tree.fireByUser(field, "topBlur");
  }

  /** Only an iPhone says so before it happens. */
  private tell(change: "Show" | "Hide", y: number): void {
    const event = { duration: 0, easing: "keyboard", endCoordinates: frame(y) };
    if (this.system === "ios") this.emit(`keyboardWill${change}`, event);
    this.emit(`keyboardDid${change}`, event);
  }
}
