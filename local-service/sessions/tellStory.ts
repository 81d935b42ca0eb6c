import type { Session } from "@/core/contract/session";
import type { Account } from "../accounts/accounts";
import type { Story } from "../agent/story";
import { isoTime, MINUTE } from "../clock";
import type { LocalService } from "../localService";
import { sessionDefaults } from "./newSession";
import type { ServiceSession } from "./serviceSession";

/** Puts a session in that began `minutesAgo` and has gone as its story says. */
export function tellStory(
  { sessions, agent, clock }: LocalService,
  owner: Account,
  story: Story,
  minutesAgo: number,
  fields: Partial<Session> & { session_id: string },
): ServiceSession {
  let time = clock.wall() - minutesAgo * MINUTE;
  const defaults = sessionDefaults(owner, fields.session_id, isoTime(time));
  const session = sessions.add(owner.user_id, {
    ...defaults,
    standalone: fields.project_id === undefined,
    ...fields,
  });
  for (const chapter of story) {
    time = agent.recall(session, time + (chapter.later ?? 0) * MINUTE, chapter);
  }
  // What is said of the session now, such as "archived", holds over what its last turn left.
  session.change(fields);
  return session;
}
