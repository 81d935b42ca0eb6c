/** From here down the desktop shows the meadow. */
const MEADOW_Y = 560;
export const WIDTH = 1280;
export const HEIGHT = 800;

/** A picture holds only so many colours and shapes. */
const MOST_FLOWERS = 60;
const LONGEST_NOTE = 400;

export type Flower = { x: number; y: number; kind: number };

/** What a person does on the desktop. */
export type DesktopInput =
  { kind: "click"; x: number; y: number } | { kind: "text"; text: string } | { kind: "backspace" };

/** What people have left on a desktop: a note and the flowers of its meadow. */
export class Desktop {
  note = "";
  readonly flowers: Flower[] = [];
  private planted = 0;

  take(input: DesktopInput): void {
    if (input.kind === "click") this.plant(input.x, input.y);
    else if (input.kind === "text") this.write(Array.from(this.note + input.text));
    else this.write(Array.from(this.note).slice(0, -1));
  }

  private write(letters: readonly string[]): void {
    this.note = letters.slice(0, LONGEST_NOTE).join("");
  }

  private plant(x: number, y: number): void {
    if (y < MEADOW_Y) return;
    this.flowers.push({ x: Math.round(x), y: Math.round(y), kind: this.planted });
    this.planted += 1;
    if (this.flowers.length > MOST_FLOWERS) this.flowers.shift();
  }
}
