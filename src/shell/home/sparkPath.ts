type Point = { x: number; y: number };

/** Room above the highest value and below the lowest, so that the stroke isn't cut. */
const TOP = 3;
const BOTTOM = 2;

const FLAT: readonly number[] = Array(12).fill(0);

/** A smooth line through the values, and where it ends. */
export function sparkPath(
  values: readonly number[],
  width: number,
  height: number,
): { d: string; end: Point } {
  const line = values.length > 1 ? values : FLAT;
  const most = Math.max(1, ...line);
  const points = line.map((value, at) => ({
    x: (at * width) / (line.length - 1),
    y: height - BOTTOM - (value / most) * (height - TOP - BOTTOM),
  }));
  const [first = { x: 0, y: 0 }, ...others] = points;
  let end = first;
  let d = `M${pair(first.x, first.y)}`;
  for (const point of others) {
    const middle = (end.x + point.x) / 2;
    d += ` C${pair(middle, end.y)} ${pair(middle, point.y)} ${pair(point.x, point.y)}`;
    end = point;
  }
  return { d, end };
}

const pair = (x: number, y: number) => `${rounded(x)},${rounded(y)}`;

const rounded = (value: number) => Math.round(value * 100) / 100;
