import { useState } from "react";
import { useNavigation } from "@/common/navigation/useNavigation";
import { SheetList } from "@/common/views/SheetList";
import { SheetPage } from "@/common/views/SheetPage";
import { SheetSearch } from "@/common/views/SheetSearch";
import type { SessionItem } from "@/data/feed/sessionItems";
import { useServerSearch } from "@/data/feed/useServerSearch";
import {
  useFeedState,
  useProjectName,
  useSessionItems,
  useShellFeed,
} from "@/data/feed/useShellFeed";
import { Spinner, useMetrics } from "@/design";
import { useT } from "@/i18n/useT";
import { EmptyNote } from "../sessions/EmptyNote";
import { LineBoundary } from "../sessions/LineBoundary";
import { NoSessions } from "../sessions/NoSessions";
import { SessionLine } from "../sessions/SessionLine";
import { BetweenLines, useLineMargin } from "../sessions/SessionLines";
import { searchMissKeyword, searchSessions } from "../sessions/searchSessions";

/** Finds sessions by title and project, at once among those known here, then among all. */
export function SearchScreen() {
  const { t, tf } = useT();
  const { pageX } = useMetrics();
  const navigation = useNavigation();
  const feed = useShellFeed();
  const projectName = useProjectName(feed);
  const [query, setQuery] = useState("");
  const searching = useServerSearch(feed, query);
  const items = useSessionItems();
  const found = searchSessions(items, query, projectName);
  // Without a list nobody knows what is in it.
  const unknown = useFeedState(feed, ({ error }) => error !== undefined) && items.length === 0;
  const missed = searchMissKeyword(query, found.length);

  const openSession = ({ session: { session_id: sessionId, title } }: SessionItem) => {
    navigation.goBack();
    navigation.navigate("Chat", { sessionId, title });
  };
  return (
    <SheetPage
      title={t("Search")}
      onClose={navigation.goBack}
      right={searching ? <Spinner size={18} /> : null}
    >
      <SheetSearch
        autoFocus
        value={query}
        onChangeText={setQuery}
        placeholder={t("Sessions, projects…")}
        noMatches={found.length === 0 && !unknown}
      />
      <SheetList
        data={found}
        keyExtractor={({ session }) => session.session_id}
        renderItem={({ item }) => (
          <LineBoundary item={item}>
            <SessionLine item={item} onPress={() => openSession(item)} clear />
          </LineBoundary>
        )}
        ItemSeparatorComponent={BetweenLines}
        ListEmptyComponent={
          missed && !unknown ? (
            <EmptyNote text={tf("No sessions match “{query}”", { query: missed })} />
          ) : (
            <NoSessions />
          )
        }
        contentContainerStyle={useLineMargin(pageX)}
      />
    </SheetPage>
  );
}
