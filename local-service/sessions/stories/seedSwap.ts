/*
 * Scripts a conversation about a poster and exports two values it uses itself, so that other
 * modules can refer to the same ones. `swapReminder` is the payload of the draft in the last turn;
 * its time zone is read from the running system once, when the module loads, and its cron
 * expression means Mondays at nine. `PRINTED_POSTER` is attached by its path, while the other
 * pictures go through `factsOf`.
 */
import type { Schedule } from "@/core/contract/schedule";
import { run, say, status, think, write } from "../../agent/steps";
import type { Story } from "../../agent/story";
import { factsOf } from "../../attachments/fileFacts";
import {
  autumnPoster,
  morningPoster,
  nightPoster,
  notebook,
  shelf,
} from "../../attachments/samplePictures";
import { helpers, jars } from "../../attachments/samples";

/** Waits for the user's word. */
export const swapReminder: Schedule = {
  task_id: "sch_swap",
  project_id: "prj_seeds",
  name: "Count the sign-ups",
  cron: "0 9 * * 1",
  timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
};

/** In the project, where the other posters are attachments. */
export const PRINTED_POSTER = "posters/print.png";

/**
 * Builds the message fields of a turn that waits for a plan. The id passed in has to be the one
 * named by the `plan_gate` status in the same turn's `before`: here `msg_poster` appears in both,
 * which ties the cleared gate to the held message.
 */
const held = (clientMsgId: string) => ({ clientMsgId, delivery_state: "awaiting_plan" });

/** The rarer rows: pictures both ways, a file, an edit, a held message and a drafted schedule. */
export const seedSwap: Story = [
  {
    text: "We need a poster for the seed swap. This is what our place looks like.",
    attachments: [factsOf(jars), factsOf(notebook), factsOf(shelf)],
    message: held("msg_poster"),
    before: [status("plan_gate", { plan_gate: { state: "cleared", clientMsgId: "msg_poster" } })],
    script: [
      think("Jars, beans and handwriting. Something calm, then, with one seedling."),
      write("posters/poster.svg", "<svg …>"),
      run("npm run posters", "4 pictures written"),
      {
        do: "say",
        text: "Here are four, from the same drawing.",
        attachments: [
          {
            ...factsOf(morningPoster),
            caption: "In the morning, at night, in autumn and in print.",
          },
          factsOf(nightPoster),
          factsOf(autumnPoster),
          { kind: "file", ref: PRINTED_POSTER, content_type: "image/png" },
        ],
      },
    ],
  },
  {
    later: 6,
    text: "Take the dark one.",
    script: [say("The night it is, on `#21332d`. It will take a lot of ink.")],
  },
  {
    later: 1,
    edits: "told_before",
    text: "Take the green one. Send me the list of helpers, and count the sign-ups every Monday.",
    script: [
      status("schedule_draft", { schedule_draft: swapReminder }),
      {
        do: "say",
        text: "The morning poster is on the site. The count begins once you confirm it.",
        attachments: [factsOf(helpers)],
      },
    ],
  },
];
