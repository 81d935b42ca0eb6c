import { edit, run, say, status, think } from "../../agent/steps";
import type { Story } from "../../agent/story";

/** Steps with titles of the service's own, and a call that ends three turns after it began. */
export const recipeSearch: Story = [
  {
    text: "Searching for “tomatoes” finds nothing, “tomato” finds 31 recipes. Fix that, and rebuild the index of the old cookbooks while you’re at it.",
    script: [
      run("python3 -m cookbook.index --all", undefined, { id: "call_index", open: true }),
      {
        do: "group",
        title: "运行 bash · 运行 python3 等",
        source: "tool_summary",
        added: 14,
        removed: 3,
        steps: [
          run("bash -lc 'cd app && pytest -q'", "1 failed, 57 passed", { failed: true, ms: 3800 }),
          edit("app/search.py", "word == entry", "stem(word) == stem(entry)"),
          run("bash -lc 'cd app && pytest -q'", "58 passed", { ms: 3600 }),
        ],
      },
      say(
        "“Tomatoes” and “tomato” now find the same 31 recipes. The old cookbooks are still being indexed; there are more of them than I thought.",
      ),
    ],
  },
  {
    later: 3,
    text: "How many are there?",
    script: [run("ls books | wc -l", "112"), say("112, and 40 of them are about cake.")],
  },
  {
    later: 2,
    text: "Which is the oldest?",
    script: [say("*The Thrifty Kitchen*, 1871. Its first advice is to own a cow.")],
  },
  {
    later: 6,
    text: "Tell me when the index is done.",
    script: [
      think("It should be about done.", 900),
      {
        do: "event",
        type: "tool",
        payload: {
          tool_call_id: "call_index",
          tool: "Bash",
          phase: "finished",
          output: "112 books, 8,946 recipes",
          exit_code: 0,
        },
        ms: 7000,
      },
      say("Just now: **8,946 recipes** from 112 books. None of them needs the cow."),
    ],
    after: [status("flushed")],
  },
];
