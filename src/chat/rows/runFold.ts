import { createContext, useContext } from "react";
import type { RunHeadRow } from "@/timeline/rows/displayRow";

/** Which runs show their work. */
export type RunFold = {
  isOpen(head: RunHeadRow): boolean;
  toggle(head: RunHeadRow): void;
  isLive(head: RunHeadRow): boolean;
};

export const RunFoldCtx = createContext<RunFold>({
  isOpen: () => true,
  toggle: () => {},
  isLive: () => false,
});

export const useRunFold = (): RunFold => useContext(RunFoldCtx);
