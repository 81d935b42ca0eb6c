import { useState } from "react";
import { RefreshControl } from "react-native";
import { useTheme } from "@/design";
import type { PullToRefreshView } from "./pullToRefreshProps";

export const PullToRefresh: PullToRefreshView = ({ onRefresh, ...fromScrollView }) => {
  const { color } = useTheme();
  const [refreshing, setRefreshing] = useState(false);
  const refresh = () => {
    setRefreshing(true);
    onRefresh().finally(() => setRefreshing(false));
  };
  return (
    <RefreshControl
      {...fromScrollView}
      refreshing={refreshing}
      onRefresh={refresh}
      tintColor={color.textTertiary}
      colors={[color.accentText]}
      // Android would draw them on white in the dark mode too.
      progressBackgroundColor={color.surface}
    />
  );
};
