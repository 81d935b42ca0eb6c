import type { PushPermission } from "./pushPort";

/** The system's own record, as its kit hands it on. */
export type SystemPermission = {
  granted?: boolean;
  status?: string;
  canAskAgain?: boolean;
  ios?: { status?: number };
};

/** Apple's words for "without sound, into the list" and "while the app clip runs". Both let pushes through. */
const PROVISIONAL = 3;
const EPHEMERAL = 4;

export function mapPermission({
  granted,
  status,
  canAskAgain,
  ios,
}: SystemPermission): PushPermission {
  const apple = ios?.status;
  if (granted || status === "granted" || apple === PROVISIONAL || apple === EPHEMERAL) {
    return { status: "granted", canAskAgain: true };
  }
  return {
    status: status === "denied" ? "denied" : "undetermined",
    canAskAgain: canAskAgain !== false,
  };
}
