import { crc32, deflateSync } from "node:zlib";

/** A filled box in a colour such as "#2f5847". With half its side as radius it is a circle. */
export type Shape = [color: string, x: number, y: number, w: number, h: number, radius?: number];

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const WITH_PALETTE = 3;

/** A picture of shapes on a ground, in up to 256 colours, so that the repository needs to hold none. */
export function drawPng(
  width: number,
  height: number,
  ground: string,
  shapes: readonly Shape[],
): Buffer {
  const colors = [...new Set([ground, ...shapes.map(([color]) => color)])];
  const palette = new Map(colors.map((color, at) => [color, at]));
  // Each line begins with a byte that names its filter; 0 is none.
  const stride = width + 1;
  const lines = Buffer.alloc(stride * height);
  for (const [color, x, y, w, h, radius = 0] of shapes) {
    const value = palette.get(color) ?? 0;
    for (let line = Math.max(0, y); line < Math.min(height, y + h); line += 1) {
      const intoCorner = Math.max(0, radius - Math.min(line - y, y + h - 1 - line) - 0.5);
      const cut = Math.round(radius - Math.sqrt(radius ** 2 - intoCorner ** 2));
      const start = line * stride + 1;
      lines.fill(value, start + Math.max(0, x + cut), start + Math.min(width, x + w - cut));
    }
  }
  const head = [word(width), word(height), Buffer.from([8, WITH_PALETTE, 0, 0, 0])];
  return Buffer.concat([
    SIGNATURE,
    chunk("IHDR", Buffer.concat(head)),
    chunk("PLTE", Buffer.from(colors.join("").replaceAll("#", ""), "hex")),
    chunk("IDAT", deflateSync(lines, { level: 1 })),
    chunk("IEND", Buffer.alloc(0)),
  ]);
}

function chunk(name: string, data: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(name), data]);
  return Buffer.concat([word(data.length), named, word(crc32(named))]);
}

function word(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}
