import { useForeground } from "@/common/load/useForeground";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useFeedState, useShellFeed } from "./useShellFeed";

/**
 * How many notifications the user hasn't read; nothing until that is known. Counted again whenever
 * the user comes back to the screen.
 */
export function useUnreadNotes(): number | undefined {
  const feed = useShellFeed();
  const refresh = () => void feed.refreshUnread();
  useReloadOnFocus(refresh);
  useForeground(refresh);
  return useFeedState(feed, (state) => state.unreadNotes);
}
