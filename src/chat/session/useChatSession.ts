import { useStore } from "zustand";
import { useReconnected } from "@/common/load/useReconnected";
import type { ModelChoice } from "@/core/contract/catalog";
import type { Session } from "@/core/contract/session";
import type { Delivery } from "@/core/contract/values/events";
import { selectSession } from "@/core/stores/sessionsStore";
import { useDefaultDelivery } from "@/data/account/useUserConfig";
import { useSessionFetch } from "@/data/feed/useShellFeed";
import { findModelChoice } from "@/data/models/modelChoices";
import { type ModelCatalog, useModelCatalog } from "@/data/models/useModelCatalog";
import { useServices } from "@/services/useServices";
import { type SyncProgress, useSessionSync } from "./useSessionSync";

export type ChatSession = ModelCatalog &
  SyncProgress & {
    session: Session | undefined;
    /** Why the record couldn't be fetched; nothing while a new try is under way. */
    error: unknown;
    reload(): void;
    /** The session's model, once the choices have come. */
    model: ModelChoice | undefined;
    delivery: Delivery;
  };

/** Everything about a session but its rows. With `sync` the session stays live meanwhile. */
export function useChatSession(sessionId: string, { sync = true } = {}): ChatSession {
  const { stores } = useServices();
  const session: Session | undefined = useStore(stores.sessions, selectSession(sessionId));
  const progress = useSessionSync(sessionId, sync);
  const record = useSessionFetch(sessionId);
  // Live events don't tell everything about a session, such as a switch made on another device.
  useReconnected(() => {
    if (sync) void record.reload();
  });
  const catalog = useModelCatalog(session?.harness, session?.workspace_id);
  const delivery = useDefaultDelivery();
  return {
    ...catalog,
    ...progress,
    session,
    error: record.loading ? undefined : record.error,
    reload: record.reload,
    model: findModelChoice(catalog.choices, session?.model),
    delivery,
  };
}
