/*
 * Answers how a user's runner is doing, and lets a trouble turn the runners of all accounts at
 * once. Both use the same `Runner` of a user, so the event and a later query agree.
 */
import type { RunnerPresenceReply } from "@/core/contract/messaging";
import { defineOperations } from "../operation";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { Runner } from "./runner";

const operations = defineOperations({
  "messaging.GetRunnerPresence": ({ runners }, { user_id }) => runners.of(user_id).presence,
});

export const runnerSubject: Subject<{ runners: PerUser<Runner> }> = {
  create: () => ({ runners: new PerUser(() => new Runner()) }),

  operations,

  troubles: {
    runner({ accounts, runners, hub, clock }, state: NonNullable<RunnerPresenceReply["state"]>) {
      for (const { user_id } of accounts.all) {
        const runner = runners.of(user_id);
        runner.turn(state, clock.wall());
        // `turn` has just replaced the presence, so a start time is there for "unresponsive" and
        // gone again for "online", whose payload is `{ state }` alone.
        const { unresponsive_since: started_at } = runner.presence;
        const payload = started_at ? { state, started_at } : { state };
        hub.tellUser(user_id, "environment.runner_presence_changed", payload);
      }
    },
  },
};
