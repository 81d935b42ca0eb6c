/*
 * Two scripted conversations in Chinese, each a single user message with the steps that answer it.
 * The steps are plain data built partly by the imported helpers, and their order in the array is
 * the order of the work.
 */
import { edit, read, run, say, status, think, write } from "../../agent/steps";
import type { Story } from "../../agent/story";

/**
 * The season counts in the output of the run step are repeated in the table of the answer, and 38
 * + 41 + 52 + 29 gives the 160 it names, so change them together.
 */
export const seasonalRecipes: Story = [
  {
    text: "把菜谱按季节分一下，春天的放最前面。",
    script: [
      think("菜谱里没有季节，但有食材。先看食材什么时候上市，再决定放在哪一季。", 4300),
      {
        do: "group",
        title: "运行 python3",
        source: "tool_summary",
        added: 96,
        removed: 0,
        steps: [
          read(
            "data/ingredients.json",
            '{ "春笋": [3, 4], "荠菜": [2, 3, 4], "莲藕": [9, 10, 11] }',
          ),
          run("python3 tools/season.py", "春 38，夏 41，秋 52，冬 29"),
        ],
      },
      say(
        "分好了，一共 160 道：\n\n| 季节 | 道数 | 打头的一道 |\n|---|---:|---|\n| 春 | 38 | 腌笃鲜 |\n| 夏 | 41 | 丝瓜毛豆 |\n| 秋 | 52 | 桂花糯米藕 |\n| 冬 | 29 | 萝卜炖羊肉 |\n\n有七道四季都能做，我放进了「随时」。番茄炒蛋也在里面，它不属于任何季节，它属于大家。",
      ),
    ],
  },
];

/**
 * The question comes with its answer already given, and the later steps depend on it: the edit
 * adds the limit of five books, and its search text `</h1>` has to occur in the page written
 * first.
 */
export const bookExchange: Story = [
  {
    text: "周末的旧书交换会，帮我做一个报名页面，再写一段介绍。",
    script: [
      write("exchange/index.html", "<h1>旧书交换会</h1>"),
      {
        do: "ask",
        approval: {
          kind: "question",
          question: "每个人最多带几本书？",
          options: ["三本", "五本", "不限"],
        },
        answered: { decision: "answer", text: "五本" },
      },
      edit("exchange/index.html", "</h1>", "</h1><p>每人最多五本</p>"),
      say(
        "页面做好了，介绍是这样写的：\n\n> 带来一本你读完的书，在扉页写一句话，留给下一个人。\n> 带走一本，看看上一个人写了什么。\n\n周六下午两点，社区图书室。每人最多五本。",
      ),
    ],
    after: [
      status("timer_event", {
        timer_event: { task_id: "timer_books", action: "created", name: "提醒带书" },
      }),
    ],
  },
];
