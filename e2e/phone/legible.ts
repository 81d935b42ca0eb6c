import type { Frame } from "./layout";
import type { Phone } from "./phone";
import { Reader } from "./reader";
import { textOf, type ViewNode } from "./viewTree";

/** Sizes are fractions, and letters leave some of their line free. */
const TOLERANCE = 2;
/** A text that is cut off must show so much to be known by it. */
const FEWEST_LETTERS = 8;

/** What somebody can neither read nor press, not even by scrolling to it. */
export function illegible(phone: Phone): string[] {
  const { screen } = phone.app;
  const found = new Set<string>();
  const look = (node: ViewNode, name: string, frame = screen.frameOf(node)) => {
    const hidden = outside(phone, node, frame);
    if (hidden) found.add(`${name}: ${hidden}`);
  };
  for (const node of phone.shown()) {
    const text = node.type === "RCTText" ? textOf(node).trim() : "";
    if (!text) continue;
    look(node, text);
    const { letters, height } = screen.needsOf(node);
    const { selectable, numberOfLines } = node.props;
    // There such a text ends with a whole word and without "…", as if that were all.
    const breaksOff = phone.device.system === "android" && selectable && numberOfLines === 1;
    if (breaksOff && letters < text.length) found.add(`${text}: breaks off`);
    if (height > screen.frameOf(node).height + TOLERANCE) found.add(`${text}: cut below`);
    if (letters < Math.min(text.length, FEWEST_LETTERS)) found.add(`${text}: ${letters} letters`);
  }
  for (const { node, name, role } of new Reader(phone).stops()) {
    if (role !== "text") look(node, name, middleOf(screen.frameOf(node)));
  }
  return [...found];
}

/** Which view around this one, or whether the window, leaves no room for it. */
function outside(
  { app: { screen }, device }: Phone,
  node: ViewNode,
  whole: Frame,
): string | undefined {
  const frame = { ...whole };
  for (let above = screen.tree.parent(node); above; above = screen.tree.parent(above)) {
    const box = screen.frameOf(above);
    const { type, props } = above;
    if (props.overflow === "scroll") {
      // Whatever a list holds can be scrolled into it, but only one way. A line of code may run on beyond its row.
      const { x, y, width, height } = box;
      const isSideways = props.flexDirection === "row";
      Object.assign(frame, isSideways ? { x, width } : { y, height });
    } else if (props.overflow === "hidden" || typeof props.height === "number") {
      if (!isWithin(frame, box)) return `doesn’t fit into ${type} ${box.width} × ${box.height}`;
    }
  }
  if (isWithin(frame, { x: 0, y: 0, ...device.window })) return undefined;
  return `out of the window, at ${frame.x}, ${frame.y}`;
}

/** Where a finger presses. */
const middleOf = ({ x, y, width, height }: Frame): Frame => ({
  x: x + width / 2,
  y: y + height / 2,
  width: 0,
  height: 0,
});

const isWithin = (inner: Frame, outer: Frame): boolean =>
  inner.x >= outer.x - TOLERANCE &&
  inner.y >= outer.y - TOLERANCE &&
  inner.x + inner.width <= outer.x + outer.width + TOLERANCE &&
  inner.y + inner.height <= outer.y + outer.height + TOLERANCE;
