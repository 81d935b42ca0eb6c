import { useCall } from "@/common/load/useCall";
import { usePoll } from "@/common/load/usePoll";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { PlusPlan } from "@/core/contract/billing";
import type { Session } from "@/core/contract/session";
import { selectSession } from "@/core/stores/sessionsStore";
import { DEVICE_POLL_MS, isOnline, lastSeenMachine } from "@/data/account/machines";
import { useMe } from "@/data/account/useAccount";
import { plusOnOf } from "@/data/plan/plusSource";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import type { PlanGateEnv } from "./gateUi";
import { switchableDevices, switchParams } from "./switchDevice";

/** Looks for a device of the user's own, but only while a message is held for a plan that they lack. */
export function usePlanGateEnv(
  sessionId: string,
  session: Session | undefined,
  plus: PlusPlan | undefined,
  plusPending: boolean,
): PlanGateEnv {
  const { stores } = useServices();
  const navigation = useNavigation();
  // Waits for the plan to be known, or somebody who has just paid would first read that there is no
  // cloud computer for them.
  const hide = !plusPending && !plusOnOf(plus);
  const isHeld = hide && Boolean(session?.gate);
  const me = useMe(isHeld).data;
  const place = { workspace_id: session?.workspace_id };
  const { data, reload } = useCall("machine.ListMachines", isHeld ? place : undefined);
  const devices = switchableDevices(data?.machines, me, session?.harness);
  const deviceId = lastSeenMachine(devices.filter(isOnline))?.machine_id;
  usePoll(reload, DEVICE_POLL_MS, devices.length > 0 && !deviceId);

  return {
    hide,
    canSwitch: deviceId !== undefined,
    onSwitch(clientMsgId) {
      const latest = selectSession(sessionId)(stores.sessions.getState());
      const rows = selectRows(sessionId)(stores.rows.getState());
      navigation.navigate("NewSession", switchParams(latest, rows, clientMsgId, deviceId));
    },
  };
}
