import type { Subject } from "../subject";
import { Agent } from "./agent";

export const agentSubject: Subject<{ agent: Agent }> = {
  create: ({ clock, random, sessions, projects, previews, toolOutputs, pace }) => ({
    agent: new Agent(clock, random, sessions, projects, previews, toolOutputs, pace),
  }),

  troubles: {
    pauseQueues({ accounts, sessions, agent }, paused: boolean) {
      for (const session of accounts.all.flatMap(({ user_id }) => sessions.ownedBy(user_id))) {
        agent.pauseQueue(session, paused);
      }
    },
  },
};
