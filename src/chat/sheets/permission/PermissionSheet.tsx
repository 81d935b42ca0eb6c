import { useState } from "react";
import { useStore } from "zustand";
import {
  currentPermission,
  needsConfirm,
  newSessionPermission,
} from "@/common/format/permissionModes";
import { useAction } from "@/common/load/useAction";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { SheetBack } from "@/common/views/SheetBack";
import { SheetPage } from "@/common/views/SheetPage";
import type { Session } from "@/core/contract/session";
import type { PermissionMode } from "@/core/contract/values/sessions";
import { selectSession } from "@/core/stores/sessionsStore";
import { isLocalExec } from "@/data/account/machines";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { useT } from "@/i18n/useT";
import { useNewSessionDraft, useServices } from "@/services/useServices";
import { chatErrorText } from "../../session/chatErrorText";
import { FullAccessPage } from "./FullAccessPage";
import { PermissionList } from "./PermissionList";

/**
 * Picks how the agent's actions are approved: in a session or, without a session id, in the next
 * new one.
 */
export function PermissionSheet({ route }: ScreenProps<"ChatPermission">) {
  const { sessionId, onDevice } = route.params ?? {};
  const { t } = useT();
  const { api, stores } = useServices();
  const feed = useShellFeed();
  const { draft, update } = useNewSessionDraft();
  const close = useCloseScreen();
  const [page, setPage] = useState<"list" | "confirm">("list");

  const session: Session | undefined = useStore(stores.sessions, selectSession(sessionId ?? ""));
  const current = sessionId ? currentPermission(session) : newSessionPermission(draft);
  const local = onDevice ?? isLocalExec(session);

  const { run: apply, underWay: applying } = useAction(
    async (mode: PermissionMode) => {
      if (sessionId) {
        const record = await api.call("session.SetPermissionMode", {
          session_id: sessionId,
          permission_mode: mode,
          confirm_full_access: mode === "full" || undefined,
        });
        feed.putFetched([record]);
      } else update({ permission_mode: mode });
      return close();
    },
    { failed: chatErrorText },
  );

  function choose(mode: PermissionMode) {
    if (mode === current) close();
    // A new session has full access unless its user says otherwise, so a question would guard nothing.
    else if (sessionId && needsConfirm(mode, current, local)) setPage("confirm");
    else apply(mode);
  }

  const toList = () => setPage("list");
  return (
    <SheetPage
      title={t("Permissions")}
      onClose={close}
      left={page === "confirm" ? <SheetBack onBack={toList} /> : undefined}
    >
      {page === "confirm" ? (
        <FullAccessPage
          local={local}
          applying={applying}
          onCancel={toList}
          onConfirm={() => apply("full")}
        />
      ) : (
        <PermissionList
          current={current}
          local={local}
          cap={session?.permission_cap}
          applying={applying}
          onChoose={choose}
        />
      )}
    </SheetPage>
  );
}
