import type { Session } from "@/core/contract/session";
import { type PromptRequest, usePrompt } from "@/design";
import { useSignedInService } from "@/services/useServices";
import { unsavedNames } from "../unsavedNames";
import { renameSession } from "./sessionChanges";
import { useShellFeed } from "./useShellFeed";

/**
 * Asks for a session's new title and saves it. `dialog` belongs into the screen. A title that wasn't
 * saved stands there the next time.
 */
export function useRenameSession(tellFailure: (error: unknown) => void) {
  const feed = useShellFeed();
  const unsaved = useSignedInService(unsavedNames);
  const [dialog, prompt] = usePrompt();
  const rename = (session: Session, request: Omit<PromptRequest, "onSubmit">) =>
    prompt({
      ...request,
      value: unsaved.take(session.session_id) ?? request.value,
      onSubmit: (title) =>
        renameSession(feed, session, title).catch((error) => {
          unsaved.put(session.session_id, title);
          tellFailure(error);
        }),
    });
  return { rename, dialog };
}
