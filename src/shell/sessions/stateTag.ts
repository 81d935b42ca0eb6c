import type { RowState } from "@/data/feed/sessionItems";
import { textKey } from "@/i18n/textKey";

type StateTag = { /** English, for `t`. */ label: string; tone?: "danger" };

/** What a state says in words; a session that runs has a turning ring instead. */
export const STATE_TAG: Readonly<Partial<Record<NonNullable<RowState>, StateTag>>> = {
  needs: { label: textKey("Needs input") },
  failed: { label: textKey("Failed"), tone: "danger" },
};

/** Diameter of the ring. */
export const RUNNING_RING = 13;
