import type { Session } from "@/core/contract/session";
import { ines, mara } from "../accounts/people";
import type { Story } from "../agent/story";
import type { LocalService } from "../localService";
import { holdMessage } from "./holdMessage";
import { bookExchange, seasonalRecipes } from "./stories/chinese";
import { choirLetter } from "./stories/choirLetter";
import { paperPackets } from "./stories/paperPackets";
import { recipeSearch } from "./stories/recipeSearch";
import { seedCatalogue } from "./stories/seedCatalogue";
import { seedSwap } from "./stories/seedSwap";
import {
  birdCount,
  brokenLamp,
  gardenPlan,
  meetingNotes,
  namesForCat,
  oldInvoices,
  readingRoom,
} from "./stories/shortTasks";
import { tideClock } from "./stories/tideClock";
import { chooseColours, mapOfBenches, publishNewsletter, springFair } from "./stories/underWay";
import { tellStory } from "./tellStory";

// In minutes.
const HOUR = 60;
const DAY = 24 * HOUR;

type Entry = [story: Story, minutesAgo: number, fields: Partial<Session> & { session_id: string }];

/** Sessions in every state, from a minute to weeks ago. Their ids are fixed, so that links keep working. */
const sessions: readonly Entry[] = [
  [
    mapOfBenches,
    2,
    {
      session_id: "ses_benches",
      project_id: "prj_benches",
      title: "Map of benches with shade at noon",
    },
  ],
  [
    publishNewsletter,
    5,
    {
      session_id: "ses_newsletter",
      project_id: "prj_newsletter",
      title: "Publish the March newsletter",
    },
  ],
  [
    seedCatalogue,
    DAY,
    {
      session_id: "ses_seeds",
      project_id: "prj_seeds",
      title: "Put the seed library online",
      pinned: true,
    },
  ],
  [
    oldInvoices,
    38,
    { session_id: "ses_invoices", title: "Move last year’s invoices to the new folder" },
  ],
  [
    tideClock,
    2 * HOUR,
    { session_id: "ses_tides", project_id: "prj_tides", title: "Why the tide clock is late" },
  ],
  [
    seasonalRecipes,
    3 * HOUR,
    { session_id: "ses_seasons", project_id: "prj_cookbook", title: "按季节整理菜谱" },
  ],
  [
    chooseColours,
    4 * HOUR,
    {
      session_id: "ses_colours",
      project_id: "prj_reading_room",
      title: "Choose the colours",
      spawned: true,
      parent_session_id: "ses_reading_room",
    },
  ],
  [
    readingRoom,
    4 * HOUR + 10,
    {
      session_id: "ses_reading_room",
      project_id: "prj_reading_room",
      title: "Open the reading room by May",
    },
  ],
  [
    recipeSearch,
    DAY,
    { session_id: "ses_search", project_id: "prj_cookbook", title: "Find recipes by plural" },
  ],
  [
    choirLetter,
    DAY + 2 * HOUR,
    { session_id: "ses_choir", project_id: "prj_choir", title: "Autumn letter to the choir" },
  ],
  [
    bookExchange,
    DAY + 5 * HOUR,
    { session_id: "ses_books", project_id: "prj_books", title: "旧书交换会的报名页面" },
  ],
  [
    paperPackets,
    3 * DAY,
    {
      session_id: "ses_packets",
      project_id: "prj_seeds",
      title: "Find a printer for the seed packets",
    },
  ],
  [brokenLamp, 3 * DAY + HOUR, { session_id: "ses_lamp", title: "", standalone: true }],
  [
    gardenPlan,
    4 * DAY,
    {
      session_id: "ses_garden",
      project_id: "prj_garden",
      title: "Plan the school garden",
      state: "suspended",
      suspend_reason: "expired_stop",
    },
  ],
  [
    birdCount,
    6 * DAY,
    {
      session_id: "ses_birds",
      title: "一周观鸟记录",
      state: "paused",
      pause_reason: "subscription_inactive",
    },
  ],
  [springFair, 2 * DAY, { session_id: "ses_fair", title: "Get the spring fair ready" }],
  [
    seedSwap,
    7 * DAY,
    { session_id: "ses_swap", project_id: "prj_seeds", title: "A poster for the seed swap" },
  ],
  [namesForCat, 5 * DAY, { session_id: "ses_cat", title: "Ten names for a library cat" }],
  [
    meetingNotes,
    10 * DAY,
    { session_id: "ses_minutes", project_id: "prj_minutes", title: "Minutes of Tuesday’s meeting" },
  ],
  [
    meetingNotes,
    40 * DAY,
    {
      session_id: "ses_old_minutes",
      project_id: "prj_minutes",
      title: "Minutes of January",
      state: "archived",
    },
  ],
];

export function seedBusySessions(service: LocalService): void {
  for (const [story, minutesAgo, fields] of sessions) {
    tellStory(service, mara, story, minutesAgo, fields);
  }
  // Tomasz's session writes into the catalogue after the one that made it.
  const { files } = service.projects.get(mara.user_id, "prj_seeds");
  const words = files.read("site/sv.json").toString().replace("Stilige", "Ståtlige");
  files.write("site/sv.json", words, { sessionId: "ses_packets", runId: "run_packets" });
  // Ines has no plan, so her first message is held.
  const held = {
    session_id: "ses_held",
    title: "Sort the holiday photos",
    credential_source: "gateway_issued",
  };
  holdMessage(service, tellStory(service, ines, [], 3, held), {
    clientMsgId: "msg_photos",
    text: "Sort my holiday photos into one folder for each day.",
  });
}
