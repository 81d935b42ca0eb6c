/*
 * Gzip without compression. Pictures and documents are packed already, and the length is known from
 * the start: the service is told of it before a byte exists.
 */

export type Output = (bytes: Uint8Array) => Promise<void>;

const BLOCK_BYTES = 0xffff;
// Deflate, no flags, no time, an unknown system.
const HEADER = Uint8Array.of(0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 0xff);
const BLOCK_HEAD_BYTES = 5;
const TRAILER_BYTES = 8;

/** How long the stream becomes. */
export function gzipStoredBytes(raw: number): number {
  const blocks = Math.max(1, Math.ceil(raw / BLOCK_BYTES));
  return HEADER.length + raw + BLOCK_HEAD_BYTES * blocks + TRAILER_BYTES;
}

let table: Uint32Array | undefined;

/** What each byte adds to the checksum, and then the same for a byte that stands 1, 2 and 3 before it. */
function crcTable(): Uint32Array {
  const made = new Uint32Array(4 * 256);
  for (let byte = 0; byte < 256; byte += 1) {
    let value = byte;
    for (let bit = 0; bit < 8; bit += 1) value = (value >>> 1) ^ (value & 1 ? 0xedb88320 : 0);
    made[byte] = value;
  }
  for (let at = 256; at < made.length; at += 1) {
    const before = made[at - 256] as number;
    made[at] = (before >>> 8) ^ (made[before & 0xff] as number);
  }
  return made;
}

/**
 * The CRC-32 that gzip asks for, continued from that of the bytes before, or from 0. It takes four
 * bytes at a time: byte by byte it would cost as much as all else that an upload does here.
 */
export function crc32(previous: number, bytes: Uint8Array): number {
  table ??= crcTable();
  const steps = table;
  const { length } = bytes;
  const inFours = length - (length % 4);
  let crc = ~previous;
  let at = 0;
  for (; at < inFours; at += 4) {
    crc ^=
      (bytes[at] as number) |
      ((bytes[at + 1] as number) << 8) |
      ((bytes[at + 2] as number) << 16) |
      ((bytes[at + 3] as number) << 24);
    crc =
      (steps[768 + (crc & 0xff)] as number) ^
      (steps[512 + ((crc >>> 8) & 0xff)] as number) ^
      (steps[256 + ((crc >>> 16) & 0xff)] as number) ^
      (steps[crc >>> 24] as number);
  }
  for (; at < length; at += 1) {
    crc = (steps[(crc ^ (bytes[at] as number)) & 0xff] as number) ^ (crc >>> 8);
  }
  return ~crc >>> 0;
}

function blockHead(length: number, isLast: boolean): Uint8Array {
  const head = new Uint8Array(BLOCK_HEAD_BYTES);
  const view = new DataView(head.buffer);
  view.setUint8(0, isLast ? 1 : 0);
  view.setUint16(1, length, true);
  view.setUint16(3, ~length, true);
  return head;
}

/**
 * Wraps bytes whose number is announced. Where the blocks end follows from that number alone, however
 * the bytes come in. Await each call before the next one.
 */
export class StoredGzip {
  private crc = 0;
  /** Bytes written so far, and those that the open block still takes. */
  private off = 0;
  private left = 0;

  constructor(
    private readonly raw: number,
    private readonly out: Output,
  ) {}

  start(): Promise<void> {
    return this.out(HEADER);
  }

  async write(bytes: Uint8Array): Promise<void> {
    for (let at = 0; at < bytes.length; ) {
      if (this.off === this.raw) throw new Error("archive overflow");
      if (this.left === 0) {
        this.left = Math.min(BLOCK_BYTES, this.raw - this.off);
        await this.out(blockHead(this.left, this.off + this.left === this.raw));
      }
      const piece = bytes.subarray(at, at + this.left);
      this.crc = crc32(this.crc, piece);
      await this.out(piece);
      at += piece.length;
      this.off += piece.length;
      this.left -= piece.length;
    }
  }

  async end(): Promise<void> {
    if (this.off !== this.raw) throw new Error("archive size mismatch");
    if (this.raw === 0) await this.out(blockHead(0, true));
    const trailer = new Uint8Array(TRAILER_BYTES);
    const view = new DataView(trailer.buffer);
    view.setUint32(0, this.crc, true);
    view.setUint32(4, this.raw, true); // the lowest 32 bits, as gzip wants it
    await this.out(trailer);
  }
}
