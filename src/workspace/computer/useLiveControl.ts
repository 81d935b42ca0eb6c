import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { confirmTakeover } from "./confirmTakeover";
import type { DesktopMode } from "./desk";
import { useLiveView } from "./live/useLiveView";
import type { DeskState } from "./useDesk";

/**
 * The live picture of a screen on which the user can take mouse and keyboard. Whoever opens it to
 * control the desktop watches nothing first: the link that comes with control is shown.
 */
export function useLiveControl(desk: DeskState, wantsControl: boolean) {
  const translator = useT();
  const { t, errText } = translator;
  const close = useCloseScreen();
  const { workspaceId, stay } = desk;
  const [mode, setMode] = useState<DesktopMode>(wantsControl ? "control" : "view");
  const [firstTake, setFirstTake] = useState(wantsControl);
  /** Control is being handed back, or was: until it has gone, the screen tells since when it was held. */
  const [handing, setHanding] = useState<{ since: number | undefined }>();
  const live = useLiveView(desk, { mode, active: !firstTake });
  const gone = useRef(false);

  // Until the service has answered, nothing on the screen changes: it may refuse.
  const inControl = desk.controlling || handing !== undefined;
  const [wasInControl, setWasInControl] = useState(inControl);
  if (inControl !== wasInControl) {
    setWasInControl(inControl);
    if (!inControl) setMode("view");
  }

  const taking = useOneAtATime(async () => {
    const link = await desk.take();
    if (gone.current) return;
    setFirstTake(false);
    setMode(link ? "control" : "view");
    if (link) live.adopt(link);
    else showToast(t("Couldn’t take over. Try again."));
  });
  const asking = useOneAtATime(async () => {
    if (await confirmTakeover(desk, translator)) taking.run();
  });
  const { run: handBack } = useOneAtATime(async () => {
    setHanding({ since: desk.controlSince });
    try {
      await desk.release();
      showToast(t("Handed back"));
      return close();
    } catch (failure) {
      setHanding(undefined);
      showToast(errText(failure));
    }
  });

  useEffect(() => {
    gone.current = false;
    const leave = stay();
    return () => {
      gone.current = true;
      leave();
    };
  }, [stay]);

  const begin = useEffectEvent(taking.run);
  const ready = workspaceId !== undefined;
  useEffect(() => {
    if (firstTake && ready) begin();
  }, [firstTake, ready]);

  return {
    live,
    inControl,
    takeOver: asking.run,
    taking: taking.underWay,
    handBack,
    handingBack: handing !== undefined,
    controlSince: handing ? handing.since : desk.controlSince,
  };
}
