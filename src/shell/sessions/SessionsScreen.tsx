import { useLayoutEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useFeedState, useShellFeed } from "@/data/feed/useShellFeed";
import { pick, StateView, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { HomeDock } from "../home/HomeDock";
import { SessionsHeader } from "./SessionsHeader";
import { type SessionsLayout, SessionsList } from "./SessionsList";

export function SessionsScreen() {
  const { color } = useTheme();
  const navigation = useNavigation();
  const [layout, setLayout] = useState<SessionsLayout>("recent");
  const [collapsed, setCollapsed] = useState(false);
  useLayoutEffect(() => {
    navigation.setOptions({
      headerRight: () => <SessionsHeader layout={layout} onLayout={setLayout} />,
    });
  }, [navigation, layout]);
  return (
    <View style={[styles.page, { backgroundColor: color.canvas }]}>
      <SessionsList layout={layout} onScrolled={setCollapsed} empty={<NoSessions />} />
      <HomeDock
        variant="sessions"
        collapsed={collapsed}
        onCompose={() => navigation.navigate("NewSession")}
        onSearch={() => navigation.navigate("Search")}
      />
    </View>
  );
}

/** Why the list is empty. */
function NoSessions() {
  const { t, errText } = useT();
  const feed = useShellFeed();
  const { error, loaded, loading } = useFeedState(feed, (state) => state);
  const dock = pick(useSpec("home-dock"), "sessions").root;
  const insets = useSafeAreaInsets();
  const failed = error !== undefined;
  return (
    <View style={[styles.state, { paddingBottom: insets.bottom + 32 + (dock.h ?? 0) }]}>
      <StateView
        state={!loaded || (failed && loading) ? "loading" : failed ? "error" : "empty"}
        empty={t("No sessions yet")}
        error={failed ? errText(error) : undefined}
        onRetry={feed.refresh}
        icon
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  state: { flex: 1, justifyContent: "center" },
});
