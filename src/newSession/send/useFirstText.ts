import { useLayoutEffect, useMemo } from "react";
import { drafts } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import { FirstText } from "./firstText";

/** The text of this user's first message, or the one that a link has `given` to the sheet. */
export function useFirstText(given: string | undefined): FirstText {
  const kept = useSignedInService(drafts);
  const first = useMemo(() => new FirstText(kept, given), [kept, given]);
  // Before anybody can write: opening takes over what is kept.
  useLayoutEffect(() => first.open(), [first]);
  return first;
}
