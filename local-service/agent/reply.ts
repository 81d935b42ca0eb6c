import type { TurnScript } from "./turnScript";

/** What the agent may do when a message holds certain words. */
export type Reply = {
  words: RegExp;
  scripts: readonly [TurnScript, ...TurnScript[]];
};
