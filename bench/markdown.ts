/*
 * Compares the app's `parseBlocks` with the bare lexer of marked on one long answer, built by
 * repeating a section that mixes headings, lists, code, a table and links.
 */
import { lexer } from "marked";
import { parseBlocks } from "@/chat/markdown/parseBlocks";
import { byTurns, type Figure } from "./figure";

const ANSWER = 60_000;

const SECTION = `## What went wrong

A saved cart applied its voucher **twice**: once when it was *stored* and again when it came back.
The total was off by one discount, and two tests caught it; see [the notes](https://example.com/notes).

- \`voucher.ts\` now remembers which code the cart already carries
- the restore path asks before it applies anything
  - even when the cart is **empty**

\`\`\`ts
if (cart.applied === code) return cart;
return apply(cart, code);
\`\`\`

| Suite | Tests | Now |
|---|--:|---|
| checkout | 43 | passed |
| cart | 118 | passed |

1. Merge the branch
2. Watch https://status.example.com for an hour

`;

const parsing: Figure = {
  name: `parsing a Markdown answer of ${ANSWER} characters`,
  baseline: "the lexer of marked on the same answer",
  unit: "ms",
  mostTimes: 1,
  mostTimesWithoutJit: 1,
  async measure() {
    // `repeat` drops the fraction, and the added 1 makes the text long enough before the cut. With
    // a section of 700 characters, 60,000 / 700 + 1 gives 86 copies, or 60,200 characters, cut to
    // 60,000.
    const text = SECTION.repeat(ANSWER / SECTION.length + 1).slice(0, ANSWER);
    return byTurns(
      { turns: 11, runs: 20 },
      () => parseBlocks(text),
      () => lexer(text),
    );
  },
};

export const markdownFigures: readonly Figure[] = [parsing];
