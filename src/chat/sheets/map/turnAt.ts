/** The last turn's index, the slider's width and its thumb's. */
export type SliderSize = { max: number; width: number; thumb: number };

/** The turn under a finger at `x` from the slider's left edge; nothing where there is nothing to pick. */
export function turnAt(x: number, { max, width, thumb }: SliderSize): number | undefined {
  const usable = width - thumb;
  if (usable <= 0 || max <= 0) return undefined;
  const along = Math.min(usable, Math.max(0, x - thumb / 2));
  return Math.round((along / usable) * max);
}
