import { mara } from "../accounts/people";
import type { Chapter } from "../agent/story";
import type { LocalService } from "../localService";
import { seasonalRecipes } from "./stories/chinese";
import { brokenLamp, gardenPlan, meetingNotes, namesForCat } from "./stories/shortTasks";
import { tideClock } from "./stories/tideClock";
import { tellStory } from "./tellStory";

const EVENTS = 20_000;
const EVENTS_PER_TURN = 7;
const DAYS = 60;

const chapters = [
  tideClock,
  seasonalRecipes,
  namesForCat,
  brokenLamp,
  gardenPlan,
  meetingNotes,
].flat() as [Chapter, ...Chapter[]];

/** One session that has been going on for two months. */
export function seedLongSession(service: LocalService): void {
  const fields = {
    session_id: "ses_long",
    title: "Everything about the library",
    credential_source: "gateway_issued",
  };
  const session = tellStory(service, mara, [], DAYS * 24 * 60, fields);
  const now = service.clock.wall();
  let time = now - DAYS * 24 * 60 * 60_000;
  while (session.log.lastSeq < EVENTS) {
    // Spreads the turns that are still to come over the time that is left.
    const turns = 2 + (EVENTS - session.log.lastSeq) / EVENTS_PER_TURN;
    const chapter = service.random.pick(chapters);
    time = service.agent.recall(session, time + (now - time) / turns, chapter);
  }
}
