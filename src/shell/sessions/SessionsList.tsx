import { type ReactElement, useState } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageList } from "@/common/views/PageList";
import type { SessionItem } from "@/data/feed/sessionItems";
import { titleOf } from "@/data/feed/sessionTexts";
import { useFeedState, useSessionItems, useShellFeed } from "@/data/feed/useShellFeed";
import { ContextMenu, useShellSpec } from "@/design";
import { useT } from "@/i18n/useT";
import { EmptyLine } from "./EmptyLine";
import { FolderRow } from "./FolderRow";
import { FoldHeader } from "./FoldHeader";
import { LiftedSessionRow } from "./LiftedSessionRow";
import { MoreRow } from "./MoreRow";
import { type RowAnchor, SwipeSessionRow } from "./SwipeSessionRow";
import { rowsByProject, rowsByTime, type SessionListRow } from "./sessionListRows";
import { useFolds } from "./useFolds";
import { useSessionActions } from "./useSessionActions";

/** How far the list is scrolled when the floating button collapses. */
const SCROLLED = 40;

export type SessionsLayout = "recent" | "projects";

export type SessionsListProps = {
  layout: SessionsLayout;
  onScrolled: (down: boolean) => void;
  /** Stands in place of the rows when there is no session. */
  empty: ReactElement;
};

/** The row whose menu was opened last. */
type MenuTarget = { item: SessionItem; anchor: RowAnchor; indent: number };

/** What has become of a session since it was drawn. */
const nowOf = (item: SessionItem, items: readonly SessionItem[]): SessionItem =>
  items.find(({ session }) => session.session_id === item.session.session_id) ?? item;

/** Every session of the user with what can be done with it, by time or by project. */
export function SessionsList({ layout, onScrolled, empty }: SessionsListProps) {
  const translator = useT();
  const { t } = translator;
  const { folder, listBottom } = useShellSpec();
  const navigation = useNavigation();
  const now = useNow(MINUTE);

  const feed = useShellFeed();
  const projects = useFeedState(feed, (state) => state.projects) ?? [];
  const items = useSessionItems();
  const [folds, toggle] = useFolds();
  const [swiped, setSwiped] = useState<string>();
  const [pressed, setPressed] = useState<MenuTarget>();
  const [menuOpen, setMenuOpen] = useState(false);
  const actions = useSessionActions((sessionId) =>
    navigation.navigate("MoveProject", { sessionId }),
  );

  // The agent may go on while the menu is open.
  const target = pressed && { ...pressed, item: nowOf(pressed.item, items) };

  const openSession = ({ session: { session_id: sessionId, title } }: SessionItem) => {
    setSwiped(undefined);
    navigation.navigate("Chat", { sessionId, title });
  };
  const openMenu = (item: SessionItem, anchor: RowAnchor, indent: number) => {
    setSwiped(undefined);
    setPressed({ item, anchor, indent });
    setMenuOpen(true);
  };
  const slide = (open: boolean, { session }: SessionItem) =>
    setSwiped((id) => (open ? session.session_id : id === session.session_id ? undefined : id));
  const scrolled = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    setSwiped(undefined);
    onScrolled(nativeEvent.contentOffset.y + (nativeEvent.contentInset?.top ?? 0) > SCROLLED);
  };

  const draw = (row: SessionListRow) => {
    switch (row.kind) {
      case "section":
        return (
          <FoldHeader
            label={t(row.label)}
            open={row.open}
            toggle={() => toggle(row.key)}
            items={row.items}
          />
        );
      case "folder": {
        const { project_id: projectId, name } = row.project;
        return (
          <FolderRow
            name={name}
            open={row.open}
            toggle={() => toggle(row.key)}
            onNew={() => navigation.navigate("NewSession", { projectId })}
            items={row.items}
          />
        );
      }
      case "more":
        return <MoreRow more={row.open} toggle={() => toggle(row.key)} hidden={row.items} />;
      case "empty":
        return <EmptyLine text={t(row.text)} flat={!row.inFolder} />;
      case "session":
        return (
          <SwipeSessionRow
            item={row.item}
            indent={row.inFolder ? folder.indent : 0}
            open={row.key === swiped}
            selected={menuOpen && row.key === target?.item.session.session_id}
            onOpenChange={slide}
            onPress={openSession}
            onMenu={openMenu}
            onPin={actions.togglePin}
            onArchive={actions.archive}
          />
        );
    }
  };

  const rows =
    layout === "recent" ? rowsByTime(items, folds, now) : rowsByProject(items, projects, folds);
  return (
    <>
      <PageList
        // Each layout begins at its top.
        key={layout}
        data={items.length > 0 ? rows : []}
        keyExtractor={(row) => row.key}
        renderItem={({ item }) => draw(item)}
        contentInsetAdjustmentBehavior="automatic"
        ListEmptyComponent={empty}
        refreshControl={<PullToRefresh onRefresh={feed.refresh} />}
        onScroll={scrolled}
        contentContainerStyle={{
          flexGrow: 1,
          paddingBottom: items.length > 0 ? listBottom : 0,
        }}
      />
      <ContextMenu
        visible={menuOpen}
        onClose={() => setMenuOpen(false)}
        title={target && titleOf(target.item.session, translator)}
        items={target ? actions.menu(target.item.session) : []}
        anchorY={target && target.anchor.top + target.anchor.height}
        header={target ? <LiftedSessionRow {...target} /> : null}
      />
      {actions.dialog}
    </>
  );
}
