/** Adds an event, if there is one, to those whose items must be folded again. */
export function mark(marks: number[], seq: number | undefined): void {
  if (seq !== undefined) marks.push(seq);
}
