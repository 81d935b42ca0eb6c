/*
 * Seven independent stories of one turn each, built from the shared step helpers. They hold no
 * common state, so one can be changed without touching the others. Within a story the texts depend
 * on each other, since an answer repeats what an earlier step printed.
 */
import { edit, read, run, say, think } from "../../agent/steps";
import type { Story } from "../../agent/story";

/** One message, one answer. */

export const namesForCat: Story = [
  {
    text: "Ten names for a library cat, none of them a writer.",
    script: [
      think("No writers. Things that lie around in a library and purr.", 2900),
      say(
        "Index, Margin, Vellum, Quarto, Dewey, Foxing, Ibid, Colophon, Folio and **Overdue**.\n\nOverdue will come when called, but late.",
      ),
    ],
  },
];

/**
 * The spawn step is written out as a raw tool step, and its output is a JSON string, not an
 * object. The title is the same in input and output. The answer promises two questions, which is
 * also how many `chooseColours` asks.
 */
export const readingRoom: Story = [
  {
    text: "Open the reading room by May. Split the work if that helps.",
    script: [
      read("plans/todo.md", "- lamps\n- shelves\n- colours??"),
      {
        do: "tool",
        tool: "session_spawn",
        input: { title: "Choose the colours" },
        output: JSON.stringify({ session_id: "ses_colours", title: "Choose the colours" }),
      },
      say(
        "By May is possible. Lamps and shelves are ordered on paper; the colours need your eye, so I gave them a session of their own. It will ask you two questions.",
      ),
    ],
  },
];

/**
 * The text the edit replaces has to occur in the line read before it, including the two spaces
 * before the comment sign. Afterwards the line would be `ON_AT = sunset(today)`.
 */
export const brokenLamp: Story = [
  {
    text: "The reading lamp script turns the light on at noon. It should be at sunset.",
    script: [
      read("lamp/schedule.py", 'ON_AT = "12:00"  # sunset'),
      edit("lamp/schedule.py", '"12:00"  # sunset', "sunset(today)"),
      run("python3 lamp/schedule.py --when", "on at 16:42"),
      say(
        "Somebody had written noon and called it sunset, which may be true further north. The lamp now asks for the real one: today **16:42**.",
      ),
    ],
  },
];

/**
 * The one story here without an answer: the move fails, a retryable error follows, and the `end`
 * step closes the turn as failed, so it has to stay last.
 */
export const oldInvoices: Story = [
  {
    text: "Move last year’s invoices into the new folder and check that none is missing.",
    script: [
      run("ls invoices/old | wc -l", "118"),
      run("mv invoices/old/* archive/", "mv: cannot create regular file: No space left on device", {
        failed: true,
      }),
      {
        do: "event",
        type: "error",
        payload: { message: "The model took too long to answer", retryable: true },
      },
      { do: "end", status: "run_failed" },
    ],
  },
];

export const gardenPlan: Story = [
  {
    text: "Plan the school garden: four beds, thirty children, one hose.",
    script: [
      think("Thirty children at one hose is the real problem. The beds are easy.", 5100),
      say(
        "**Two groups of fifteen**, and a watering can for every third child. The hose fills the cans and is otherwise out of bounds.\n\n1. Radishes, because they are quick\n2. Peas, because one can eat them at once\n3. Potatoes, because digging is the best part\n4. Sunflowers, so that the street knows",
      ),
    ],
  },
];

/**
 * Each bullet of the minutes goes back to one item in the note that is read first.
 */
export const meetingNotes: Story = [
  {
    text: "Turn my notes from Tuesday into minutes.",
    script: [
      read("notes/tuesday.txt", "roof!! – Ines asks 3 firms – bench ok – cake: who?"),
      say(
        "**Minutes, Tuesday**\n\n- The roof leaks. Ines asks three firms for a price by Friday.\n- The new bench is approved.\n- Nobody has been found for the cake. This is the most urgent point.",
      ),
    ],
  },
];

/**
 * The note has three days but four counts; Monday's entry is split into two table rows, 12 and 3.
 */
export const birdCount: Story = [
  {
    text: "把这周的观鸟记录整理成一张表。",
    script: [
      read("birds/week.txt", "周一 麻雀12 喜鹊3；周三 白头鹎5；周六 翠鸟1！！"),
      say(
        "| 日期 | 鸟 | 数量 |\n|---|---|---:|\n| 周一 | 麻雀 | 12 |\n| 周一 | 喜鹊 | 3 |\n| 周三 | 白头鹎 | 5 |\n| 周六 | **翠鸟** | 1 |\n\n翠鸟后面的两个感叹号我没放进表里，但我懂。",
      ),
    ],
  },
];
