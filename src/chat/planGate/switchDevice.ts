import type { RouteParams } from "@/common/navigation/routeNames";
import type { User } from "@/core/contract/account";
import type { Machine } from "@/core/contract/machine";
import type { Session } from "@/core/contract/session";
import { isExecDevice, LOCAL_EXEC_FEATURE } from "@/data/account/machines";
import { projectIdOf } from "@/data/projects/projectFacts";
import type { DisplayRow } from "@/timeline/rows/displayRow";

/**
 * The user's own devices on which a message could run that the service holds for the plan, as soon as they
 * are online.
 */
export function switchableDevices(
  machines: readonly Machine[] | undefined,
  user: Pick<User, "features"> | undefined,
  harness: string | undefined,
): readonly Machine[] {
  if (!user?.features?.includes(LOCAL_EXEC_FEATURE) || harness !== "claude_code") return [];
  return (machines ?? []).filter(
    (machine) => isExecDevice(machine) && machine.exec_enabled !== false,
  );
}

/** A new session that begins with the held message, on the user's device. */
export function switchParams(
  session: Session | undefined,
  rows: readonly DisplayRow[],
  clientMsgId: string,
  execMachineId: string | undefined,
): NonNullable<RouteParams["NewSession"]> {
  const held = rows.find((row) => row.kind === "user" && row.clientMsgId === clientMsgId);
  const projectId = projectIdOf(session);
  return {
    ...(projectId ? { projectId } : {}),
    ...(held?.kind === "user" && held.text ? { text: held.text } : {}),
    ...(execMachineId ? { execMachineId } : {}),
  };
}
