import { useLoadState } from "@/common/load/useLoadState";
import { canOpen } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { Plus } from "@/core/contract/billing";
import type { Session } from "@/core/contract/session";
import { selectSession } from "@/core/stores/sessionsStore";
import { lastSeenMachine } from "@/data/account/machine";
import { plusOnOf } from "@/data/plan/plusSource";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import type { PlanGateEnv } from "./gateUi";
import { switchableDevices, switchParams } from "./switchDevice";

/** Looks for a device of the user's own, but only while a message is held for a plan that they lack. */
export function usePlanGateEnv(
  sessionId: string,
  session: Session | undefined,
  plus: Plus | undefined,
  plusPending: boolean,
): PlanGateEnv {
  const { api, stores } = useServices();
  const navigation = useNavigation();
  // Or somebody who has just paid would first read that there is no cloud computer for them.
  const hide = !plusPending && !plusOnOf(plus);
  const isHeld = hide && Boolean(session?.gate);
  const workspaceId = session?.workspace_id;

  const { data } = useLoadState(async () => {
    if (!isHeld) return undefined;
    const workspace = workspaceId ? { workspace_id: workspaceId } : {};
    const [user, { machines }] = await Promise.all([
      api.call("account.GetMe"),
      api.call("machine.ListMachines", workspace),
    ]);
    return { workspaceId, user, machines };
  }, [api, isHeld, workspaceId]);
  const found = isHeld && data?.workspaceId === workspaceId ? data : undefined;
  const devices = switchableDevices(found?.machines, found?.user, session?.harness);
  const deviceId = lastSeenMachine(devices)?.machine_id;

  return {
    hide,
    canSwitch: deviceId !== undefined && canOpen("NewSession"),
    onSwitch(clientMsgId) {
      const latest = selectSession(sessionId)(stores.sessions.getState());
      const rows = selectRows(sessionId)(stores.rows.getState());
      navigation.navigate("NewSession", switchParams(latest, rows, clientMsgId, deviceId));
    },
  };
}
