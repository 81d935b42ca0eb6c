import { useStore } from "zustand";
import type { Session } from "@/core/contract/session";
import { titleOf } from "@/data/feed/sessionTexts";
import { useSessionFetch } from "@/data/feed/useShellFeed";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { isUnreached } from "@/services/waitingLoads";

/** The session that another one came from. */
export type Origin = {
  id: string;
  /** Absent until it is known. */
  title: string | undefined;
  /** It can't be opened any more. */
  gone: boolean;
  /** A person branched off; else an agent started the session. */
  fork: boolean;
};

export function useOrigin(session: Session | undefined): Origin | undefined {
  const { stores } = useServices();
  const translator = useT();
  const id = session?.parent_session_id;
  const parent = useStore(stores.sessions, (state) => (id ? state.byId[id] : undefined));
  const { error } = useSessionFetch(id && !parent ? id : undefined);
  if (!id) return undefined;
  return {
    id,
    title: parent && titleOf(parent, translator),
    // A network failure doesn't tell whether it is gone.
    gone: parent ? parent.state === "deleted" : error !== undefined && !isUnreached(error),
    fork: !session.spawned,
  };
}
