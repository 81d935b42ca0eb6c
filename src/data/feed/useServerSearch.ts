import { useEffect, useState } from "react";
import { LoadRunner } from "@/common/load/loadRunner";
import { headOf } from "@/timeline/text/cutText";
import type { ShellFeed } from "./shellFeed";

const QUIET_MS = 300;
const LONGEST_QUERY = 100;

/**
 * Asks the service for sessions that match, once typing pauses, and adds them to those that the
 * lists know. Tells whether the answer to the present query is still on its way.
 */
export function useServerSearch(feed: ShellFeed, query: string): boolean {
  const [searching, setSearching] = useState(false);
  const wanted = headOf(query.trim(), LONGEST_QUERY);
  useEffect(() => {
    if (wanted === "") {
      setSearching(false);
      return;
    }
    const load = new LoadRunner(() => findSessions(feed, wanted), feed.services.waitingLoads);
    const stopFollowing = load.store.subscribe(({ loading }) => setSearching(loading));
    const timer = setTimeout(() => {
      setSearching(true);
      void load.run();
    }, QUIET_MS);
    return () => {
      clearTimeout(timer);
      stopFollowing();
      load.drop();
    };
  }, [feed, wanted]);
  return searching;
}

/** If the service fails, the user still sees the sessions that were found on the device, and no error. */
async function findSessions(feed: ShellFeed, q: string): Promise<void> {
  const params = { q, page: { limit: 50 } };
  const { sessions = [] } = await feed.services.api.call("session.ListRecentSessions", params);
  feed.putFetched(sessions);
}
