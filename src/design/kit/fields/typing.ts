let count = 0;

/** How often the user has typed something, in whichever field. */
export const timesTyped = (): number => count;

export function noteTyping(): void {
  count += 1;
}
