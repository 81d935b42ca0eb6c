import { useFeedState, useShellFeed } from "@/data/feed/useShellFeed";
import { StateView } from "@/design";
import { useT } from "@/i18n/useT";

/** Why there is no session to list: none yet, none loaded yet, or what went wrong. */
export function NoSessions() {
  const { t, errText } = useT();
  const feed = useShellFeed();
  const { error, loaded, loading } = useFeedState(feed, (state) => state);
  const failed = error !== undefined;
  return (
    <StateView
      state={!loaded || (failed && loading) ? "loading" : failed ? "error" : "empty"}
      empty={t("No sessions yet")}
      error={failed ? errText(error) : undefined}
      onRetry={feed.refresh}
      icon
    />
  );
}
