import type { Session } from "@/core/contract/session";
import { projectIdOf } from "@/data/projects/projectFacts";

const FIXED_STATES = ["queued", "starting", "running", "waiting", "remote", "archived", "deleted"];

/** Only a session that belongs to no project yet and isn't at work. */
export function canMoveToProject(session: Session): boolean {
  return !projectIdOf(session) && !FIXED_STATES.includes(session.state);
}
