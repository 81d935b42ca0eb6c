import { useLayoutEffect, useMemo } from "react";
import type { StagedAttachment } from "@/services/pickedFile";
import { draftFiles } from "@/services/remembered/draftFiles";
import { drafts } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import { FirstDraft, type KeptParts } from "./firstDraft";

const NO_FILES: readonly StagedAttachment[] = [];

/** The text of this user's first message, or the one that a link has `given` to the sheet. */
export const useFirstText = (given: string | undefined): FirstDraft<string> =>
  useFirstDraft(useSignedInService(drafts), given);

/** The files that go with it. A text from a link comes without any. */
export const useFirstFiles = (given: string | undefined): FirstDraft<readonly StagedAttachment[]> =>
  useFirstDraft(useSignedInService(draftFiles), given === undefined ? undefined : NO_FILES);

function useFirstDraft<Part>(kept: KeptParts<Part>, given: Part | undefined): FirstDraft<Part> {
  const first = useMemo(() => new FirstDraft(kept, given), [kept, given]);
  // Before anybody can write: opening takes over what is kept.
  useLayoutEffect(() => first.open(), [first]);
  return first;
}
