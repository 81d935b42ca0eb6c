import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useFeedState, useShellFeed } from "./useShellFeed";

/**
 * How many notifications the user hasn't read; nothing until that is known. Counted again whenever
 * the user comes back to the screen.
 */
export function useUnreadNotes(): number | undefined {
  const feed = useShellFeed();
  useReloadOnFocus(() => void feed.refreshUnread());
  return useFeedState(feed, (state) => state.unreadNotes);
}
