import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import { SheetPage } from "@/common/views/SheetPage";
import { useListBottom } from "@/common/views/useListBottom";
import type { SessionItem } from "@/data/feed/sessionItems";
import { useServerSearch } from "@/data/feed/useServerSearch";
import { useProjectName, useSessionItems, useShellFeed } from "@/data/feed/useShellFeed";
import { Icon, pick, SearchField, Spinner, useMetrics, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { EmptyNote } from "../sessions/EmptyNote";
import { LineBoundary } from "../sessions/LineBoundary";
import { SessionLine } from "../sessions/SessionLine";
import { BetweenLines, useLineMargin } from "../sessions/SessionLines";
import { searchMissKeyword, searchSessions } from "../sessions/searchSessions";

/** Finds sessions by title and project, at once among those known here, then among all. */
export function SearchScreen() {
  const { resolve } = useTheme();
  const { t, tf } = useT();
  const { pageX } = useMetrics();
  const navigation = useNavigation();
  const icon = pick(useSpec("search-field")).parts.icon?.icon;
  const feed = useShellFeed();
  const projectName = useProjectName(feed);
  const [query, setQuery] = useState("");
  const searching = useServerSearch(feed, query);
  const found = searchSessions(useSessionItems(), query, projectName);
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
      <View style={[styles.field, { paddingHorizontal: pageX }]}>
        <SearchField
          value={query}
          onChangeText={setQuery}
          placeholder={t("Sessions, projects…")}
          icon={<Icon name="search" size={icon?.size} color={resolve(icon?.color)} />}
        />
      </View>
      <FlatList
        data={found}
        keyExtractor={({ session }) => session.session_id}
        renderItem={({ item }) => (
          <LineBoundary item={item}>
            <SessionLine item={item} onPress={() => openSession(item)} clear />
          </LineBoundary>
        )}
        ItemSeparatorComponent={BetweenLines}
        ListEmptyComponent={
          missed ? <EmptyNote text={tf("No sessions match “{query}”", { query: missed })} /> : null
        }
        // All of them render again with each letter.
        initialNumToRender={20}
        windowSize={5}
        // Else a finger that goes down drags Android's sheet away instead of scrolling back up.
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        contentContainerStyle={[useLineMargin(pageX), { paddingBottom: useListBottom(24) }]}
      />
    </SheetPage>
  );
}

const styles = StyleSheet.create({ field: { paddingTop: 4, paddingBottom: 12 } });
