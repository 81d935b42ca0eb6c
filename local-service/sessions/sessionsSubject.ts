/*
 * Wires sessions into the generic subject shape: one Sessions object is built around the host's
 * clock, and three groups of operations are spread into one table, where a later group would win
 * over an earlier one for the same name.
 */
import type { Subject } from "../subject";
import { seedBusySessions } from "./busySessions";
import { choiceOperations } from "./choiceOperations";
import { seedLongSession } from "./longSession";
import { messageOperations } from "./messageOperations";
import { sessionOperations } from "./sessionOperations";
import { Sessions } from "./sessions";

export const sessionsSubject: Subject<{ sessions: Sessions }> = {
  create: ({ clock }) => ({ sessions: new Sessions(clock) }),
  operations: { ...sessionOperations, ...messageOperations, ...choiceOperations },
  seed: { busy: seedBusySessions, long: seedLongSession },
  troubles: {
    longestPage({ sessions }, events: number) {
      sessions.longestPage = events;
    },
  },
};
