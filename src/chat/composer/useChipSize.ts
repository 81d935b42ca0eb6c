import { pick, useSpec } from "@/design";

/** The side of everything round in the composer's row but the send button. */
export const useChipSize = (): number => pick(useSpec("composer"), "idle").parts.chip?.h ?? 34;
