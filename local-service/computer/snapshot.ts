import { drawPng, type Shape } from "../attachments/drawPng";
import { HEIGHT, WIDTH } from "./desktop";
import type { Mark } from "./paintDesktop";
import { textWidth } from "./textWidth";

const NARROWEST = 64;

/** A picture of the desktop, `width` points wide at most. Its texts are bars. */
export function drawSnapshot(picture: readonly Mark[], width: number): Buffer {
  const across = Math.min(WIDTH, Math.max(NARROWEST, width));
  const scale = across / WIDTH;
  const at = (length: number) => Math.round(length * scale);
  const shapes = picture.map((mark): Shape => {
    if (!Array.isArray(mark))
      return [
        mark.color,
        at(mark.x),
        at(mark.y - mark.size * 0.25),
        at(textWidth(mark.text) * mark.size),
        Math.max(1, at(mark.size * 0.5)),
      ];
    const [color, x, y, w, h, radius = 0] = mark;
    // Both edges are rounded, so that neighbours still touch.
    return [color, at(x), at(y), at(x + w) - at(x), at(y + h) - at(y), radius * scale];
  });
  return drawPng(across, at(HEIGHT), "#000000", shapes);
}
