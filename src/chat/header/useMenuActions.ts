import { type ReactElement, useEffect, useRef } from "react";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import type { Session } from "@/core/contract/session";
import { archiveSession, deleteSession, togglePin } from "@/data/feed/sessionChanges";
import { useRenameSession } from "@/data/feed/useRenameSession";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { afterOverlay, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { chatErrorText } from "../session/chatErrorText";

export type MenuActions = Record<
  "togglePin" | "archive" | "share" | "rename" | "remove",
  () => void
>;

const tellFailure = (error: unknown) => showToast(chatErrorText(error));

/**
 * The menu's actions on a session. None is optimistic: lists change once the service has agreed.
 * Render `dialog` beside the menu; it asks for the new title.
 */
export function useMenuActions(
  session: Session,
  canShare: boolean,
): { actions: MenuActions; dialog: ReactElement | null } {
  const { api, platform } = useServices();
  const { t } = useT();
  const feed = useShellFeed();
  const closeScreen = useCloseScreen();
  const { rename, dialog } = useRenameSession(tellFailure);
  const { session_id } = session;
  // On a slow connection the screen may show another session by the time that the service answers.
  const shown = useRef<string>(undefined);
  useEffect(() => {
    shown.current = session_id;
    return () => {
      shown.current = undefined;
    };
  }, [session_id]);

  const pin = async () => {
    const pinned = await togglePin(feed, session, "confirmed");
    showToast(pinned ? t("Pinned to the top of Sessions") : t("Unpinned"));
  };
  const leaveAfter = async (change: Promise<void>, toast: string) => {
    await change;
    showToast(toast);
    if (shown.current === session_id) closeScreen();
  };
  const share = async () => {
    if (!canShare) return showToast(t("This session can’t be shared"));
    const menuGone = new Promise<void>((resolve) => afterOverlay(resolve));
    const exported = api.call("session.ExportSessionShare", { session_id });
    const { download_url, filename } = await feed.about(session_id, exported);
    await menuGone;
    await platform.share({ url: download_url, title: filename });
  };

  const actions: MenuActions = {
    togglePin: () => pin().catch(tellFailure),
    archive: () =>
      leaveAfter(archiveSession(feed, session, "confirmed"), t("Archived")).catch(tellFailure),
    remove: () => leaveAfter(deleteSession(feed, session), t("Deleted")).catch(tellFailure),
    share: () => share().catch(tellFailure),
    rename: () => rename(session, { title: t("Rename"), value: session.title }),
  };
  return { actions, dialog };
}
