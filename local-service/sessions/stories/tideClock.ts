import { edit, read, run, say, think } from "../../agent/steps";
import type { Story } from "../../agent/story";

/** Two plain turns: a short thought, a long one, a few tools, an answer. */
export const tideClock: Story = [
  {
    text: "The tide clock in the harbour café is eleven minutes late. Why?",
    script: [
      think("Late by the same amount every day, or by more each day?", 1400),
      run(
        "tail -n 5 logs/tide.log",
        "high water 06:12 (shown 06:23)\nhigh water 18:37 (shown 18:48)",
      ),
      think(
        "Always eleven minutes, so nothing drifts. The clock takes its times from a station, and the tide reaches each place at its own time. Perhaps it is simply the wrong place.",
        5600,
      ),
      read("config/station.json", '{ "station": "lighthouse", "offsetMinutes": 0 }'),
      say(
        "Nothing is broken. The clock shows the high water of the **lighthouse**, and the tide needs eleven minutes from there to the café.\n\nShall I set the offset, or do you want to keep the lighthouse time and a good story?",
      ),
    ],
  },
  {
    later: 4,
    text: "Set it. We have enough stories.",
    script: [
      edit("config/station.json", '"offsetMinutes": 0', '"offsetMinutes": -11'),
      run("npm run check", "next high water 06:37, shown 06:37"),
      say("Done. The next high water is at **6:37**, on the clock and at the quay."),
    ],
  },
];
