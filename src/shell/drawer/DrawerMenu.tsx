import { useEffect } from "react";
import { useFeedState, useSessionItems, useShellFeed } from "@/data/feed/useShellFeed";
import { useUnreadNotices } from "@/data/notifications/useUnreadNotices";
import { orderProjects } from "@/data/projects/projectList";
import { itemsByActivity } from "../sessions/sessionGroups";
import { DrawerPanel, type DrawerPanelProps } from "./DrawerPanel";

const RECENTS = 6;

/** The menu with what the user's feed knows. */
export function DrawerMenu(props: Pick<DrawerPanelProps, "nav" | "current">) {
  const feed = useShellFeed();
  const { projects, schedulesOn, me } = useFeedState(feed, (state) => state);
  const { count, refresh } = useUnreadNotices();
  useEffect(() => void refresh(), [refresh]);
  return (
    <DrawerPanel
      {...props}
      recents={itemsByActivity(useSessionItems()).slice(0, RECENTS)}
      projects={projects && orderProjects(projects).length}
      schedulesOn={schedulesOn}
      unreadNotes={count}
      userName={me?.display_name}
      userEmail={me?.email}
    />
  );
}
