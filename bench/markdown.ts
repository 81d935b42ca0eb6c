import { lexer } from "marked";
import { parseBlocks } from "@/chat/markdown/parseBlocks";
import { type Figure, typicalMs } from "./figure";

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
  async measure() {
    const text = SECTION.repeat(ANSWER / SECTION.length + 1).slice(0, ANSWER);
    // By turns, so that a busy moment of the machine hits both.
    const times = Array.from({ length: 5 }, () => ({
      value: typicalMs(60, () => parseBlocks(text)),
      baseline: typicalMs(60, () => lexer(text)),
    }));
    return {
      value: Math.min(...times.map(({ value }) => value)),
      baseline: Math.min(...times.map(({ baseline }) => baseline)),
    };
  },
};

export const markdownFigures: readonly Figure[] = [parsing];
