import { expect, it } from "vitest";
import { growingBlocks } from "./growingBlocks";
import { tailBlocks } from "./tailBlocks";

const ANSWER = `## Result

It **works** now, see \`cart.ts\`.

1. First
   - [x] done
   - [ ] open

   \`\`\`ts
   a * b
   \`\`\`
2. Second

> Quoted
> - list
>   - within

| a | b |
|---|--:|
| 1 | **2** |
| 3 | 4 |

\`\`\`
end
\`\`\`
`;

it("gives what the text alone would give, wherever the text stands", () => {
  const read = growingBlocks();
  for (let length = 0; length <= ANSWER.length; length += 1) {
    const text = ANSWER.slice(0, length);
    expect(read(text)).toEqual(tailBlocks(text));
  }
  expect(read("> else")).toEqual(tailBlocks("> else"));
});

it("hands back what did not change", () => {
  const read = growingBlocks();
  const parts = (text: string) => {
    const [heading, list, table] = read(text);
    if (list?.type !== "list" || table?.type !== "table") throw new Error("Other blocks");
    return [heading, list.items[0], list.items[1], table.rows[0], table.rows[1]];
  };
  const before = parts("# a\n- b\n- c\n\n|d|\n|-|\n|e|\n|f");
  const after = parts("# a\n- b\n- c\n\n|d|\n|-|\n|e|\n|fg");
  expect(after.map((part, index) => part === before[index])).toEqual([
    true,
    true,
    true,
    true,
    false,
  ]);
});
