import type { RealtimeErrorData } from "@/core/contract/frames";
import type { Subject } from "../subject";
import type { EventTrouble } from "../trouble";
import { Hub } from "./hub";

export const realtimeSubject: Subject<{ hub: Hub }> = {
  create: ({ clock, sessions, tokens, trouble, toolOutputs }) => ({
    hub: new Hub(clock, sessions, tokens, trouble, toolOutputs),
  }),

  // Switches of one body apply in this order, so an error frame goes out before its socket closes.
  troubles: {
    event: ({ trouble }, wanted: EventTrouble) => trouble.event(wanted),
    silence({ hub }, wanted: boolean) {
      if (wanted) hub.silence();
    },
    blocked({ hub }, wanted: boolean) {
      hub.blocked = wanted;
    },
    piecesOnly({ hub }, wanted: boolean) {
      hub.piecesOnly = wanted;
    },
    error: ({ hub }, error: RealtimeErrorData) => hub.fail(error),
    close: ({ hub }, { code, reason }: { code: number; reason?: string }) =>
      hub.closeAll(code, reason),
  },
};
