/** Runs something whose failure is its own affair: the others must still have their turn. */
export async function guarded(run: () => unknown): Promise<void> {
  try {
    await run();
  } catch {
    // Nobody waits for what it gives.
  }
}
