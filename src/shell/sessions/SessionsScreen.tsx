import { useLayoutEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useNavigation } from "@/common/navigation/useNavigation";
import { pick, useSpec, useTheme } from "@/design";
import { HomeDock } from "../home/HomeDock";
import { NoSessions } from "./NoSessions";
import { SessionsHeader } from "./SessionsHeader";
import { type SessionsLayout, SessionsList } from "./SessionsList";

export function SessionsScreen() {
  const { color } = useTheme();
  const navigation = useNavigation();
  const [layout, setLayout] = useState<SessionsLayout>("recent");
  const [collapsed, setCollapsed] = useState(false);
  useLayoutEffect(() => {
    const layOut = (next: SessionsLayout) => {
      setLayout(next);
      setCollapsed(false);
    };
    navigation.setOptions({
      headerRight: () => <SessionsHeader layout={layout} onLayout={layOut} />,
    });
  }, [navigation, layout]);
  return (
    <View style={[styles.page, { backgroundColor: color.canvas }]}>
      <SessionsList layout={layout} onScrolled={setCollapsed} empty={<Empty />} />
      <HomeDock
        variant="sessions"
        collapsed={collapsed}
        onCompose={() => navigation.navigate("NewSession")}
        onSearch={() => navigation.navigate("Search")}
      />
    </View>
  );
}

/** In the middle between the bar and the button. */
function Empty() {
  const dock = pick(useSpec("home-dock"), "sessions").root;
  const insets = useSafeAreaInsets();
  return (
    <View style={[styles.state, { paddingBottom: insets.bottom + 32 + (dock.h ?? 0) }]}>
      <NoSessions />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  state: { flex: 1, justifyContent: "center" },
});
