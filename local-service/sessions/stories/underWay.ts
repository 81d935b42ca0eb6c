/*
 * Four stories whose turn is not over when they are opened. In the first, the `now` step divides
 * what has already happened from the steps that go on while one watches, and the `ms` values give
 * those steps their length. In the others that are written out here, an `ask` step has no
 * `answered` field; it carries an `allowed` and a `denied` list instead, and the user's decision
 * picks the one that follows.
 */
import { askEverything } from "../../agent/scripts/askAbout";
import { edit, read, run, say, think } from "../../agent/steps";
import type { Story } from "../../agent/story";

/** Stories that go on in the present: the first works while one watches, the others wait for an answer. */

export const mapOfBenches: Story = [
  {
    text: "Make a map of all public benches with a note on which have shade at noon.",
    script: [
      think("Shade depends on the trees, and the town keeps a list of those.", 2600),
      run("curl -s town.example/trees.json | head -c 200", '[{"species":"lime","height":21}, …]'),
      { do: "now" },
      {
        do: "group",
        title: "Working out the shade",
        source: "reasoning_summary",
        added: 74,
        steps: [
          read("benches.csv", "id,lat,lon\n1,59.32,18.07"),
          run("python3 shade.py --hour 12", "bench 1: shade\nbench 2: sun\n…\n87 benches done", {
            ms: 45_000,
          }),
          edit("map/index.ts", "colour: grey", "colour: shade ? green : yellow"),
          run("npm test --prefix map", "12 passed", { ms: 20_000 }),
        ],
      },
      think(
        "52 of 87 have shade. One is under a tree that was felled in spring, so the list is older than it says.",
        9000,
      ),
      run("npm run build --prefix map", "map/dist ready", { ms: 30_000 }),
      say(
        "The map is ready. **52 of 87 benches** have shade at noon, and the best one is behind the library, where nobody looks.\n\nThe town’s tree list still has a lime that was felled in spring. I marked its bench as sunny.",
      ),
    ],
  },
];

/**
 * The publish step stands only in the `allowed` list, so nothing is sent before the permission is
 * given. Its command repeats the `detail` shown in the request, and the two should stay the same,
 * so that what was approved is what runs. No steps follow the question, so each list has to end
 * with its own closing answer.
 */
export const publishNewsletter: Story = [
  {
    text: "Publish the March newsletter once the links are checked.",
    script: [
      run("npm run check-links", "26 links, all reachable", { ms: 4100 }),
      {
        do: "ask",
        approval: {
          kind: "permission",
          tool: "Bash",
          detail: "npm run publish -- march.md",
          question: "Publish the March newsletter to 412 readers?",
        },
        allowed: [
          run("npm run publish -- march.md", "sent to 412 readers", { ms: 3800 }),
          say(
            "It’s out. 412 readers have it, and the first has already replied: she wants to know where the cat went that was on page two in February.",
          ),
        ],
        denied: [say("Then it waits. The newsletter stays a draft, with all its links in order.")],
      },
    ],
  },
];

/**
 * The script is shared by reference with the module it comes from, so a change to `askEverything`
 * changes this story too.
 */
export const springFair: Story = [
  { text: "Get the spring fair ready. Ask me whatever you need.", script: askEverything },
];

/**
 * Two questions go out in one request, and their ids, `wall` and `shelves`, have to differ so that
 * the answers can be told apart. Only the first takes an answer outside its options. The steps in
 * `allowed` are a fixed list, so the fill colour does not vary with the option picked; `denied`
 * has no edit and leaves the plan untouched.
 */
export const chooseColours: Story = [
  {
    text: "Paint the reading room on the plan. You choose the colours.",
    script: [
      read("plans/reading-room.svg", "<svg …>"),
      {
        do: "ask",
        approval: {
          kind: "question",
          questions: [
            {
              question_id: "wall",
              header: "Walls",
              question: "Which colour should the walls have?",
              options: [{ label: "Warm white" }, { label: "Sage" }, { label: "Ink blue" }],
              allow_other: true,
            },
            {
              question_id: "shelves",
              header: "Shelves",
              question: "And the shelves?",
              options: [{ label: "Oak, as they are" }, { label: "The colour of the walls" }],
            },
          ],
        },
        allowed: [
          edit("plans/reading-room.svg", 'fill="#ddd"', 'fill="#b9c4b1"'),
          say("Painted. On the plan it already looks like a room in which one forgets the time."),
        ],
        denied: [say("I’ll leave the plan as it is.")],
      },
    ],
  },
];
