/*
 * Puts the agent together from the services it is given and offers one switch for tests or demos
 * to flip: `pauseQueues` walks through the sessions of each account and hands the same flag to the
 * agent for every one.
 */
import type { ServiceSession } from "../sessions/serviceSession";
import type { Subject } from "../subject";
import { Agent } from "./agent";
import { ProjectWork } from "./projectWork";

export const agentSubject: Subject<{ agent: Agent }> = {
  create({ clock, random, sessions, projects, previews, toolOutputs, models, pace }) {
    const projectWork = new ProjectWork(projects, previews);
    // The models are looked up by the session's owner on each call, not once when the agent is
    // made.
    const whyUnpaid = ({ ownerId, record }: ServiceSession) => models.of(ownerId).whyUnpaid(record);
    return {
      agent: new Agent(clock, random, sessions, projectWork, toolOutputs, whyUnpaid, pace),
    };
  },

  troubles: {
    pauseQueues({ accounts, sessions, agent }, paused: boolean) {
      for (const session of accounts.all.flatMap(({ user_id }) => sessions.ownedBy(user_id))) {
        agent.pauseQueue(session, paused);
      }
    },
  },
};
