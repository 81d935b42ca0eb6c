/** How large the parts are that the service takes. */
export const UPLOAD_CHUNK = 16 * 1024 * 1024;

/**
 * Cuts a stream into parts of one size. Each is handed over before more is taken in, and its memory then
 * takes the next one: whoever gets a part must be done with it when `onChunk` ends. To ask the system for
 * new memory each time would cost more than the packing itself.
 */
export class Chunker {
  private buf?: Uint8Array;
  private used = 0;
  private index = 0;

  constructor(
    private readonly size: number,
    private readonly onChunk: (part: Uint8Array, index: number) => Promise<void>,
  ) {}

  async write(bytes: Uint8Array): Promise<void> {
    for (let at = 0; at < bytes.length; ) {
      this.buf ??= new Uint8Array(this.size);
      const piece = bytes.subarray(at, at + this.size - this.used);
      this.buf.set(piece, this.used);
      at += piece.length;
      this.used += piece.length;
      if (this.used === this.size) await this.flush();
    }
  }

  /** Hands over what is left at the end. */
  async flush(): Promise<void> {
    const { buf, used, index } = this;
    if (!buf || used === 0) return;
    this.used = 0;
    this.index += 1;
    await this.onChunk(used === this.size ? buf : buf.slice(0, used), index);
  }
}
