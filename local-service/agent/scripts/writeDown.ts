/*
 * Answers a request to write something with one fixed letter per language, whether a poem, a plan
 * or a summary was asked for.
 */
import type { Reply } from "../reply";

/**
 * `summar\w+` takes in “summary” and “summarise”, while “plan” counts only as a whole word. The
 * blank line before each `---` matters: directly under a paragraph, Markdown would turn that
 * paragraph into a heading.
 */
export const writeDown: Reply = {
  words: /\b(write|draft|letter|poem|story|plan|explain|summar\w+)\b/i,
  scripts: [
    [
      {
        do: "think",
        text: "Something short with a beginning and an end. A letter that a neighbour would be glad to get.",
        ms: 4100,
      },
      {
        do: "say",
        text: "Here is a first version. It is a sample text of the local service, so take it as a stand-in.\n\n---\n\nDear neighbours,\n\nthe lime tree in the yard is older than the house, and this winter it lost its largest branch. Nobody was hurt, but the bench was.\n\nOn **Saturday at ten** we’ll build a new one. There is wood from the branch itself, enough for a seat and a back. What we still need:\n\n1. two people who can hold a plank straight\n2. one who has an opinion about varnish\n3. coffee, in quantity\n\nChildren may paint the underside, where nobody will see it and everybody will know.\n\nSee you under the tree.\n\n---\n\nShall I make it shorter, or add the part about the swing?",
      },
    ],
  ],
};

/**
 * A single character such as 写 matches anywhere in the message, since Chinese has no spaces to
 * mark off words.
 */
export const writeDownZh: Reply = {
  words: /写|起草|总结|计划|解释|故事|诗/,
  scripts: [
    [
      { do: "think", text: "写得短一点，有开头，也有结尾。", ms: 3300 },
      {
        do: "say",
        text: "先给你一版，这是本地服务的示例文字：\n\n---\n\n各位邻居：\n\n院子里的椴树比这栋楼还老，今年冬天它掉了一根最粗的树枝。人都没事，长椅没能幸免。\n\n**周六上午十点**，我们用这根树枝做一把新的。还缺：\n\n1. 两个能把木板扶直的人\n2. 一个对清漆有主见的人\n3. 很多咖啡\n\n孩子们可以在椅子底下画画，没人看得见，但人人都知道。\n\n树下见。\n\n---\n\n要不要再短一些？",
      },
    ],
  ],
};
