import { say, think, write } from "../../agent/steps";
import type { Story } from "../../agent/story";

/** A message that steers a running turn, and one that is edited twice. */
export const choirLetter: Story = [
  {
    text: "Draft the autumn letter to the choir.",
    script: [
      think("Rehearsals, the concert, and somebody has to bring the cake.", 2100),
      write("letters/autumn.md", "Dear singers, …"),
      { do: "steered", text: "Keep it short, they never read the second page." },
      say(
        "Dear singers,\n\nwe start again on **Thursday the 3rd at seven**. The concert is on the 12th of December. Altos bring cake.\n\nIt fits on half a page.",
      ),
    ],
  },
  { later: 3, text: "Add a joke about the tenors.", script: [say("Both tenors have confirmed.")] },
  {
    later: 1,
    edits: "told_before",
    text: "Add a kind joke about the tenors.",
    script: [
      say("We are delighted that both tenors have confirmed, and that they agree on the key."),
    ],
  },
  {
    later: 1,
    edits: "told_after",
    text: "Add a kind word about the tenors.",
    script: [say("Added at the end: *“And thank you to our tenors, who are few and mighty.”*")],
  },
];
