import { RefreshControl } from "react-native";
import { useTheme } from "@/design";
import { useOneAtATime } from "../load/useOneAtATime";
import type { PullToRefreshView } from "./pullToRefreshProps";

export const PullToRefresh: PullToRefreshView = ({ onRefresh, ...fromScrollView }) => {
  const { color } = useTheme();
  const refresh = useOneAtATime(onRefresh);
  return (
    <RefreshControl
      {...fromScrollView}
      refreshing={refresh.underWay}
      onRefresh={refresh.run}
      tintColor={color.textTertiary}
      colors={[color.accentText]}
      // Android would draw them on white in the dark mode too.
      progressBackgroundColor={color.surface}
    />
  );
};
