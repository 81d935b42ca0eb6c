import { boxStyle, type SpecBox, type Theme } from "@/design";

const INSET_RING = /^0px 0px 0px ([\d.]+)px inset\b/;

/** The width of the ring that a box's shadow draws inside its edge. */
export function ringWidth(box: SpecBox | undefined): number | undefined {
  const { shadow } = box ?? {};
  const width = INSET_RING.exec((typeof shadow === "object" ? shadow.light : shadow) ?? "")?.[1];
  return width === undefined ? undefined : Number(width);
}

/** A box's ring in a colour of the theme: the spec's own colour fits only one theme family. */
export function ringOf(box: SpecBox | undefined, color: string) {
  const width = ringWidth(box);
  return width === undefined ? undefined : { boxShadow: `inset 0 0 0 ${width}px ${color}` };
}

/** The style of a card whose shadow is only its outline, with the space around it. */
export const outlined = (box: SpecBox | undefined, theme: Theme) => [
  boxStyle({ ...box, shadow: undefined }, theme, { margin: true }),
  ringOf(box, theme.color.ring),
];
