/**
 * What one block hands to the next. A carry is never changed once it was handed on: blocks are
 * compared by it, and the lists of `INITIAL_CARRY` are shared by every session.
 */
export type BlockCarry = {
  /** The divider of a forked session stands already. */
  readonly divided: boolean;
  /** Answers and touched files of the running turn, for its result. */
  readonly turnText: readonly string[];
  readonly turnFiles: readonly string[];
  /** Milliseconds since the epoch. */
  readonly turnStartAt?: number;
  readonly turnOpen: boolean;
  /** A turn has ended since the last one started. */
  readonly turnEnded: boolean;
  readonly upgradeNoticed: boolean;
  /** When a steered turn began, which the next turn goes on with, and how long it waited for answers. */
  readonly steerFrom?: { readonly at: string; readonly waitedMs: number };
  readonly lastTurn?: { readonly at: string; readonly continued?: true };
};

export const INITIAL_CARRY: BlockCarry = {
  divided: false,
  turnText: [],
  turnFiles: [],
  turnOpen: false,
  turnEnded: false,
  upgradeNoticed: false,
};

function sameTexts(a: readonly string[], b: readonly string[]): boolean {
  return a === b || (a.length === b.length && a.every((text, index) => text === b[index]));
}

/** Whether a block folded from one carry may stand for the same block folded from the other. */
export function sameCarry(a: BlockCarry, b: BlockCarry): boolean {
  if (a === b) return true;
  return (
    a.divided === b.divided &&
    a.turnStartAt === b.turnStartAt &&
    a.turnOpen === b.turnOpen &&
    a.turnEnded === b.turnEnded &&
    a.upgradeNoticed === b.upgradeNoticed &&
    a.steerFrom?.at === b.steerFrom?.at &&
    a.steerFrom?.waitedMs === b.steerFrom?.waitedMs &&
    (a.lastTurn === undefined) === (b.lastTurn === undefined) &&
    a.lastTurn?.at === b.lastTurn?.at &&
    a.lastTurn?.continued === b.lastTurn?.continued &&
    sameTexts(a.turnText, b.turnText) &&
    sameTexts(a.turnFiles, b.turnFiles)
  );
}
