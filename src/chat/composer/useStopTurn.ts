import { useEffect, useState } from "react";
import { PressPause, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { chatErrorText } from "../session/chatErrorText";
import { inTime } from "../session/inTime";

/**
 * Ends the agent's turn. Stop turns back into Send only when the session's state says that it has
 * ended. Call `onSent` with each message: the press that follows it at once isn't meant for Stop.
 */
export function useStopTurn(sessionId: string) {
  const { api, runtime } = useServices();
  const { t } = useT();
  /** The session whose turn is being stopped: the composer may show another one by then. */
  const [stopping, setStopping] = useState<string>();

  // Stop appears where Send was, and where Start was when a new session opens.
  const [pause] = useState(() => new PressPause());
  // biome-ignore lint/correctness/useExhaustiveDependencies: with another id, another chat has opened
  useEffect(() => pause.begin(), [pause, sessionId]);

  const stop = () => {
    if (stopping === sessionId || pause.on) return;
    setStopping(sessionId);
    inTime(runtime.scheduler, (options) =>
      api.call("session.StopTurn", { session_id: sessionId }, options),
    )
      .then(
        // A screen reader says what the run's head then reads.
        () => showToast(t("Stopped · changes kept"), { silent: true }),
        (error: unknown) => showToast(chatErrorText(error)),
      )
      .finally(() => setStopping((now) => (now === sessionId ? undefined : now)));
  };
  return { stop, stopping: stopping === sessionId, onSent: pause.begin };
}
