import { payloadOf } from "./pushData";
import type { PushNative } from "./pushNative";
import type { ShownPush } from "./pushPort";

/** What the system shows outside the app. */
export async function shownPushes(
  native: Pick<PushNative, "presented" | "dismiss">,
): Promise<readonly ShownPush[]> {
  const shown = await native.presented();
  return shown.map((notification) => ({
    payload: payloadOf(notification) ?? {},
    dismiss: () => void native.dismiss(notification.request.identifier).catch(() => {}),
  }));
}
