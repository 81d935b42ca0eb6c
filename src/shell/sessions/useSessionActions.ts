/*
 * Gathers what a sessions list can do with a session: pin, archive, rename, copy its id or start
 * moving it to a project. Changes go through the signed-in feed, and failures end in one shared
 * toast. Moving is left to the caller, who gets just the session's id.
 */
import { useCopy } from "@/common/views/useCopy";
import type { Session } from "@/core/contract/session";
import { archiveSession, togglePin } from "@/data/feed/sessionChanges";
import { titleOf } from "@/data/feed/sessionTexts";
import { shellFeed } from "@/data/feed/shellFeed";
import { useRenameSession } from "@/data/feed/useRenameSession";
import { projectIdOf } from "@/data/projects/projectFacts";
import { type ContextMenuItem, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";

/** What can be done with a listed session. `dialog` belongs into the screen; it asks for the new title. */
export function useSessionActions(moveToProject: (sessionId: string) => void) {
  const translator = useT();
  const { t, errText } = translator;
  const { copy } = useCopy();
  const feed = useSignedInService(shellFeed);

  const tellFailure = (error: unknown) => showToast(errText(error));
  const { rename, dialog } = useRenameSession(tellFailure);
  const pin = (session: Session) => {
    // Nobody awaits this promise, so without the catch a failure would go unhandled and unseen.
    togglePin(feed, session).catch(tellFailure);
  };
  const archive = (session: Session) => {
    // The toast appears before the outcome is known; if archiving fails, a second one with the
    // error follows.
    showToast(t("Archived"));
    archiveSession(feed, session).catch(tellFailure);
  };

  // Built per session, because the pin label depends on it and the move entry is there only while
  // the session has no project.
  const menu = (session: Session): ContextMenuItem[] => [
    {
      label: session.pinned === true ? t("Unpin") : t("Pin"),
      icon: "pin",
      onPress: () => pin(session),
    },
    {
      label: t("Rename"),
      icon: "pencil",
      // The field starts with the title as the list words it, which is why `titleOf` needs the
      // whole translator.
      onPress: () =>
        rename(session, {
          title: t("Rename session"),
          value: titleOf(session, translator),
          placeholder: t("Session name"),
        }),
    },
    {
      label: t("Copy session ID"),
      icon: "copy",
      onPress: () => copy(session.session_id, t("Session ID copied")),
    },
    ...(!projectIdOf(session)
      ? [
          {
            label: t("Move to project"),
            icon: "folder" as const,
            onPress: () => moveToProject(session.session_id),
          },
        ]
      : []),
    { label: t("Archive"), icon: "archive", danger: true, onPress: () => archive(session) },
  ];

  return { togglePin: pin, archive, menu, dialog };
}
