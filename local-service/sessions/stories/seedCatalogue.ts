/*
 * Scripts one long conversation as an array of turns, each holding a user message, the steps that
 * answer it and, for some, events before or after. Turns refer to each other through repeated ids
 * and texts, so their order matters: `call_photos` starts as a background delegate and is finished
 * in the `after` of the same turn, and `task_return` is drafted, then updated, then deleted.
 * `tasks` produces the plan as it stands at a given point, and the two translation constants are
 * the file contents that later turns write and read back.
 */
import {
  edit,
  quotaExhausted,
  read,
  run,
  say,
  search,
  status,
  think,
  write,
} from "../../agent/steps";
import type { Story } from "../../agent/story";
import type { PlanItem, Step } from "../../agent/turnScript";
import { factsOf } from "../../attachments/fileFacts";
import { notebook } from "../../attachments/samplePictures";
import { jars } from "../../attachments/samples";
import { BEAN_PICTURE, JARS_PLACE, SEARCH_SCRIPT } from "../../projects/seedLibrary";

/**
 * Used twice, and the two uses have to agree. The translation turn writes it to `site/sv.json` and
 * then ends as interrupted; the turn that resumes the work reads the same file and gets the same
 * text, which shows that the file outlived the break. Between them, `git status` lists
 * `site/sv.json` as untracked, so the path must match there too. The text holds three sample
 * entries, not all 214 jars, and ends with a line break because the closing backtick stands on its
 * own line.
 */
const SWEDISH = `{
  "1": "Blue Lake-böna",
  "3": "Luktärt",
  "17": "Stilige Johnny"
}
`;

/**
 * Carries the same keys as the Swedish text, 1, 3 and 17, so that both files describe the same
 * jars. The entry for jar 17 is the one the last turn corrects: its read step shows `"17": "Jaś
 * karłowy"` and its edit replaces that name with `Piękny Jaś`. Both steps repeat the name by hand,
 * so a change here has to be made there as well. The constant keeps the old name, since the edit
 * is only a step in the story.
 */
const POLISH = `{
  "1": "Fasola Blue Lake",
  "3": "Groszek pachnący",
  "17": "Jaś karłowy"
}
`;

/** The catalogue's tasks, the first `done` of them finished and the next one under way. */
function tasks(done: number): Step {
  // Each pair holds the plain title first and the form for work in progress second. The position
  // in the list is what `done` is compared with, so the order of the rows is the order in which
  // the tasks get finished. The story calls `tasks` with 0, 1, 2 and 4, and the last call relies
  // on there being exactly four rows: with a fifth row, `tasks(4)` would show that one as still in
  // progress just before the answer says the catalogue is ready.
  const titles = [
    ["Read the notebook", "Reading the notebook"],
    ["Check the Latin names", "Checking the Latin names"],
    ["Build the search page", "Building the search page"],
    ["Try it on a phone", "Trying it on a phone"],
  ];
  // The rows are inferred as plain string arrays, so their type does not promise two entries. The
  // empty defaults keep both names typed as strings under strict index checks; at run time they do
  // not apply, because each row above has both texts. The `PlanItem` return type makes the
  // compiler check the three fields of each item, including the spelling of the states.
  const items = titles.map(([title = "", active_title = ""], index): PlanItem => {
    // Rows before `done` are completed, the row at `done` is in progress and the rest are pending,
    // so no more than one row is in progress at a time. With `tasks(2)`, rows 0 and 1 are
    // completed, row 2, the search page, is in progress and row 3 is pending. With `tasks(0)` the
    // first row is already in progress. With `tasks(4)` no index reaches 4, so all four rows are
    // completed and nothing is left in progress.
    const state = index < done ? "completed" : index === done ? "in_progress" : "pending";
    // The value is held in `state` and only becomes `status` as a field, because a local called
    // `status` would shadow the imported step helper of that name inside this callback.
    return { title, active_title, status: state };
  });
  // Each call returns the complete list, not just the row that changed, and the id is the same in
  // all of them, so the calls read as successive states of one plan. The botanist's steps contain
  // a plan of their own under `plan_names`; the two ids have to stay different, or the subagent's
  // two items would be taken for a state of this list. A new array is built on each call, so the
  // steps share no items.
  return { do: "plan", plan: "plan_catalogue", items };
}

/**
 * A long task from its first message to a quiet end. Every kind of event that a log can hold occurs
 * in it, in an order that real work could have.
 */
export const seedCatalogue: Story = [
  {
    text: "The seed library has 214 jars and one very tired notebook. Can you turn the notebook into a catalogue that people can search on their phones?",
    attachments: [factsOf(notebook), factsOf(jars)],
    before: [
      status("environment_waiting", { environment_wait: { state: "waiting" } }),
      status("environment_waiting", { environment_wait: { state: "recovered" } }, 14_000),
    ],
    script: [
      think(
        "The photos carry the stories, the table carries the numbers. I’ll join them by jar and look for what doesn’t match before I build anything.",
        6200,
      ),
      tasks(0),
      {
        do: "group",
        title: "Joining the notebook with the jar list",
        source: "reasoning_summary",
        added: 214,
        steps: [
          read(
            "jars.csv",
            "jar,name,year,giver\n1,Blue lake bean,2021,Ines\n2,Bishop’s crown,2019,Tomasz",
          ),
          run("python3 tools/read_pages.py notebook-*.jpg > notes.json", "38 pages, 214 entries", {
            ms: 9400,
          }),
          run("python3 tools/join.py jars.csv notes.json", "211 joined, 3 without a year"),
        ],
      },
      status("egress_guard", {
        egress_guard: {
          kind: "blocked",
          notice_id: "eg_catalogue",
          targets: [{ addr: "10.0.0.12", port: 9100, label: "private", count: 3 }],
        },
      }),
      {
        do: "ask",
        approval: {
          kind: "question",
          questions: [
            {
              question_id: "year",
              header: "Missing years",
              question: "Three jars have no year. What should the catalogue say?",
              options: [{ label: "Age unknown" }, { label: "Leave them out" }],
              allow_other: true,
            },
          ],
        },
        answered: {
          decision: "answer",
          answers: [{ question_id: "year", answers: ["Age unknown"] }],
        },
      },
      tasks(1),
      {
        do: "delegate",
        task: "Check the Latin names",
        agent: "botanist",
        brief:
          "Compare all Latin names in notes.json with a plant list. Report spellings that differ.",
        steps: [
          {
            do: "plan",
            plan: "plan_names",
            items: [
              { title: "Collect the names", status: "completed" },
              { title: "Compare them", status: "in_progress" },
            ],
          },
          read("notes.json", '[{"jar":1,"latin":"Phaseolus vulgaris"}, …]'),
          search(
            "Solanum lycopersicum accepted name",
            "Accepted. Older books say Lycopersicon esculentum.",
          ),
          say("Nine spellings differ. Eight are old names, one is a slip of the pen."),
        ],
        summary:
          "**9 of 171 names** differ from the list.\n\n- 8 are older names that gardeners still use; I kept them as second names\n- *Phaseolus vulgarus* is a typing error and is corrected",
        files: [{ path: "notes.json", added: 9, removed: 1 }],
      },
      {
        do: "delegate",
        id: "call_photos",
        task: "Cut the jar photos to size",
        agent: "general",
        brief: "Make a square picture of 320 pixels from each photo.",
        background: true,
        steps: [
          run("python3 tools/squares.py photos/", "61 of 214 …", {
            ms: 1200,
            makes: { "site/photos/jar-088.png": BEAN_PICTURE },
          }),
        ],
        summary: "",
      },
      tasks(2),
      say(
        "The notebook and the jar list agree now. Next comes the page itself; the photos are being cut meanwhile.",
      ),
      {
        do: "group",
        title: "运行 bash",
        source: "tool_summary",
        steps: [
          write("site/search.js", SEARCH_SCRIPT),
          edit("site/index.html", "<main></main>", JARS_PLACE),
          write(
            "docs/how-the-notebook-became-a-catalogue/what-we-left-out-and-why-the-margins-mattered.md",
            "# What we left out\n\nThe weather of 2014, two phone numbers and a recipe for jam.\n",
          ),
          run(
            "bash -lc 'cd site && npm test'",
            "✓ finds a bean by the name of its giver\n✓ forgives one wrong letter\n\n18 passed",
            {
              ms: 5200,
            },
          ),
        ],
      },
      {
        do: "ask",
        approval: {
          kind: "permission",
          tool: "Bash",
          detail: "npx serve site --listen 5173",
          question: "Open the page on port 5173, so that you can look at it?",
        },
        answered: { decision: "allow", scope: "session" },
      },
      run("npx serve site --listen 5173", "Serving on port 5173", { ms: 700 }),
      tasks(4),
      {
        do: "result",
        payload: {
          git_branch: "catalogue",
          sources: [
            { title: "Names of cultivated plants", url: "https://example.org/plant-names" },
            { title: "Keeping seeds dry", url: "https://example.org/dry-seeds" },
          ],
        },
      },
      say(
        "## The catalogue is ready to try\n\nYou can search by plant, by colour and by **who brought the seeds**. That last one was in the notebook’s margins, and it turned out to be what people remember.\n\n| | Jars |\n|---|---:|\n| Beans and peas | 73 |\n| Tomatoes | 58 |\n| Flowers | 49 |\n| Everything else | 34 |\n\nThree jars say *age unknown*. The change is in https://github.com/example/seed-library/pull/12.",
      ),
    ],
    after: [
      {
        do: "event",
        type: "tool",
        payload: {
          tool_call_id: "call_photos",
          tool: "Task",
          phase: "finished",
          subagent: {
            state: "completed",
            description: "Cut the jar photos to size",
            agent_type: "general",
            background: true,
            summary: "All 214 photos are square. Jar 88 had none, so it got a drawing of a bean.",
          },
        },
        ms: 95_000,
      },
      status("subagents_settled", { subagent_ids: ["call_photos"] }),
    ],
  },
  {
    text: "All subagents have finished.",
    message: { trigger: "subagents", auto_resume: true, clientMsgId: "wb_auto_resume_photos" },
    script: [
      say(
        "The photos are in. Jar 88 had none, so for now it shows a drawing of a bean. It looks rather proud.",
      ),
    ],
  },
  {
    later: 26,
    text: "Sort the start page by name, please.",
    script: [
      read("site/index.html", JARS_PLACE),
      {
        do: "steered",
        text: "Wait, by sowing month instead. People come in asking what they can sow now.",
      },
      think(
        "Sowing months are in the notebook as ranges. A jar belongs to every month of its range.",
        3600,
      ),
      edit("site/search.js", "order = byName", "order = bySowingMonth"),
      run("npm test --prefix site", "21 passed"),
      say(
        "The page now opens with **what can be sown this month**: at the moment broad beans, spinach and sweet peas. Everything else follows below, month by month.",
      ),
    ],
    after: [
      status("desktop_control_ended", { desktop_control: { duration_seconds: 140 } }, 60_000),
    ],
  },
  {
    later: 12,
    text: "Write a welcome text for the door. Mention the rules, the opening hours, the history and the jars.",
    script: [
      say(
        "Welcome to the seed library, founded in 2009 by eleven gardeners and one sceptic. Our rules are as follows. First …",
      ),
    ],
  },
  {
    later: 2,
    edits: "told_after",
    text: "Write a welcome text for the door. Three lines at most.",
    script: [
      say(
        "> Take what you will sow.\n> Bring back what you can.\n> Tell us which one surprised you.",
      ),
    ],
  },
  {
    later: 180,
    text: "Could you send the opening hours to the newsletter list, and remind everybody in September to bring seeds back?",
    script: [
      {
        do: "ask",
        approval: {
          kind: "permission",
          tool: "send_mail",
          detail:
            "Dear seed people,\n\nfrom March on we are open on Saturdays from ten to one. Bring paper bags, and a story if you have one.",
          action: {
            kind: "gmail_send",
            to: ["newsletter@example.com"],
            subject: "The seed library opens in March",
          },
        },
        answered: { decision: "allow" },
      },
      status("schedule_draft", {
        schedule_draft: {
          task_id: "task_return",
          project_id: "prj_seeds",
          name: "Bring seeds back",
          cron: "0 9 1 9 *",
          timezone: "Europe/Stockholm",
        },
      }),
      say(
        "The letter has gone out. The reminder is drafted for the first of September at nine; it starts once you confirm it.",
      ),
    ],
    after: [
      status("schedule_updated", {
        schedule_updated: { task_id: "task_return", name: "Bring seeds back", cron: "0 18 1 9 *" },
      }),
      status("timer_event", {
        timer_event: { task_id: "timer_frost", action: "created", name: "Frost tonight?" },
      }),
    ],
  },
  {
    later: 600,
    text: "Look up tonight’s temperature. If it falls below zero, say which trays have to come in.",
    message: { trigger: "timer", timer: { name: "Frost tonight?" } },
    script: [
      search("minimum temperature tonight", "−2 °C towards five in the morning"),
      say(
        "Minus two before sunrise. Trays **3, 4 and 7** should come in: tomatoes, basil and the sweet peas that think it is May.",
      ),
    ],
  },
  {
    later: 300,
    text: "Translate the catalogue into Swedish and Polish.",
    script: [
      think(
        "214 entries in two languages. The plant names come from the list, so only the notes need a translator.",
        3100,
      ),
      quotaExhausted,
      status("model_switched", {
        model_switch: {
          from: { model: "claude-opus-5", src: "gateway_issued" },
          to: { model: "claude-sonnet-5", src: "gateway_issued" },
          reason: "auto_fallback",
        },
      }),
      write("site/sv.json", SWEDISH, { ms: 5200 }),
      { do: "end", status: "run_interrupted", reason: "lost" },
    ],
  },
  {
    later: 3,
    text: "Are you still there?",
    script: [run("git status --short", "?? site/sv.json"), { do: "end", status: "run_failed" }],
  },
  {
    later: 9,
    text: "Please go on where you were.",
    message: { clientMsgId: "msg_go_on", delivery_state: "awaiting_plan" },
    before: [
      status("plan_gate", { plan_gate: { state: "open", clientMsgId: "msg_go_on" } }),
      status(
        "plan_gate",
        { plan_gate: { state: "cleared", client_msg_ids: ["msg_go_on"] } },
        50_000,
      ),
    ],
    script: [
      read("site/sv.json", SWEDISH),
      write("site/pl.json", POLISH, { ms: 4800 }),
      {
        do: "event",
        type: "error",
        payload: {
          code: "plugin_skipped",
          message: "The plugin “spellcheck-pl” didn’t load this time.",
        },
      },
      say(
        "Both languages are there. The Polish notes weren’t spell-checked, so Tomasz may want to read them before Saturday.",
      ),
    ],
    after: [
      status("session_regrouped", {
        regroup: {
          kind: "regrouped",
          from_group: "none",
          to_group: "prj_seeds",
          run_project_id: "none",
        },
      }),
      status("schedule_deleted", {
        schedule_deleted: { task_id: "task_return", name: "Bring seeds back" },
      }),
    ],
  },
  {
    later: 45,
    text: "Tomasz says it’s perfect, apart from one bean. Can you fix jar 17?",
    script: [
      read("site/pl.json", '"17": "Jaś karłowy"', { ms: 500 }),
      edit("site/pl.json", "Jaś karłowy", "Piękny Jaś"),
      run("npm test --prefix site", "24 passed"),
      say(
        "Jar 17 is now *Piękny Jaś*, “Handsome Johnny”. With that all 214 jars are in the catalogue, in three languages, and the notebook can retire.",
      ),
    ],
  },
];
