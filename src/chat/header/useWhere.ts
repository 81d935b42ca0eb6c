import type { Session } from "@/core/contract/session";
import { useMachine } from "@/data/account/machines";
import { useT } from "@/i18n/useT";
import { type Where, whereOf } from "./where";

export function useWhere(session: Session | undefined): Where {
  const translator = useT();
  const id = session?.exec_machine_id || session?.runner_machine_id;
  const { data, error, loading } = useMachine(id, session?.workspace_id);
  const failed = error !== undefined && !loading;
  return whereOf(session, data ?? (failed ? "unavailable" : undefined), translator);
}
