/** An arc of the ring, as the dash of a stroked circle. The gap after it is as long as the circle. */
export type RingSegment = { index: number; length: number; offset: number };

export function ringSegments(shares: readonly number[], radius: number, gap = 3): RingSegment[] {
  const around = 2 * Math.PI * radius;
  const apart = shares.length > 1 ? gap : 0;
  let start = 0;
  return shares.map((share, index) => {
    const length = Math.max(0, around * share - apart);
    // Further on by a dash and its gap, since an iPhone draws a negative offset wrongly.
    const offset = length + around - start;
    start += around * share;
    return { index, length, offset };
  });
}

/** The segment that lies at a turn from twelve o'clock. */
export function ringPick(turn: number, shares: readonly number[]): number {
  let end = 0;
  const at = shares.findIndex((share) => {
    end += share;
    return end >= turn;
  });
  return Math.max(0, at);
}

/** How far round a point lies from twelve o'clock, from 0 up to 1; `y` grows downwards. */
export function turnOf(x: number, y: number): number {
  return (Math.atan2(x, -y) / (2 * Math.PI) + 1) % 1;
}
