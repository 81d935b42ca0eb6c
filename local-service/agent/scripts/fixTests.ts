/*
 * Scripts two turns that repair a failing test, each with its own example: opening hours in
 * English, free shipping in Chinese. Both go from a failing run through an edit to a passing run
 * and an explanation. The steps are written out as objects, so `exitCode` and `failed` are set by
 * hand and have to agree. The escape sequences in the outputs are terminal colours: 31 is red, 32
 * green, and 39 goes back to the default.
 */
import type { Reply } from "../reply";
import { scriptFiles } from "./scriptFiles";

/**
 * The old string must stay as `scriptFiles` has it in `src/opening-hours.ts`. When the clocks go
 * back during the night, midnight plus ten hours is 09:00, the value that the test received. A
 * message such as “test the links” matches both this pattern and that of `checkLinks`, so the
 * patterns alone don’t decide between them.
 */
export const fixTests: Reply = {
  words: /\b(fix|bugs?|tests?|errors?|broken|crash\w*)\b/i,
  scripts: [
    [
      {
        do: "think",
        text: "Run the suite first. A failing test says more than a guess.",
        ms: 1800,
      },
      {
        do: "tool",
        tool: "Bash",
        input: { command: "npm test -- --reporter=dot" },
        output:
          "................x.......\n\n\u001b[31mFAIL\u001b[39m  src/opening-hours.test.ts\n  ✗ is open on the last Sunday of October\n    expected 10:00, received 09:00\n\n\u001b[32m23 passed\u001b[39m, \u001b[31m1 failed\u001b[39m",
        exitCode: 1,
        failed: true,
        ms: 4200,
      },
      {
        do: "tool",
        tool: "Read",
        input: { file_path: "src/opening-hours.ts" },
        path: "src/opening-hours.ts",
        output: scriptFiles["src/opening-hours.ts"],
      },
      {
        do: "think",
        text: "Ten hours after midnight is not ten o’clock on the day when the clocks go back. The hour has to be set on the calendar, not added to it.",
        ms: 5200,
      },
      {
        do: "tool",
        tool: "Edit",
        input: {
          file_path: "src/opening-hours.ts",
          old_string: "new Date(startOfDay(day).getTime() + 10 * HOUR)",
          new_string: "atHour(day, 10)",
        },
        path: "src/opening-hours.ts",
      },
      {
        do: "tool",
        tool: "Bash",
        input: { command: "npm test -- --reporter=dot" },
        output: "........................\n\n\u001b[32m24 passed\u001b[39m",
        exitCode: 0,
        ms: 3800,
      },
      {
        do: "say",
        text: "All 24 tests pass.\n\nThe opening time was worked out as *midnight plus ten hours*. On the last Sunday of October the day has 25 hours, so the shop opened at nine. `opensAt` now sets the hour on the calendar:\n\n```ts\nexport const opensAt = (day: Date) => atHour(day, 10);\n```\n\nThe same sum was nowhere else in the project.",
      },
    ],
  ],
};

/**
 * With a total of 200 and a discount of 30, the old sum counts 170, which is below 200, and
 * charges 12; after the edit 200 is counted and shipping costs 0. `bug` has no word boundary here,
 * so it also matches inside “debug”.
 */
export const fixTestsZh: Reply = {
  words: /修|测试|报错|错误|bug|崩溃/i,
  scripts: [
    [
      { do: "think", text: "先跑一遍测试，比猜更快。", ms: 1600 },
      {
        do: "tool",
        tool: "Bash",
        input: { command: "npm test" },
        output:
          "✗ 满 200 减 30 时，运费按原价计算\n  应为 0，实际为 12\n\n\u001b[32m31 通过\u001b[39m，\u001b[31m1 失败\u001b[39m",
        exitCode: 1,
        failed: true,
        ms: 3900,
      },
      {
        do: "tool",
        tool: "Edit",
        input: {
          file_path: "src/shipping.ts",
          old_string: "total - discount",
          new_string: "total",
        },
        path: "src/shipping.ts",
      },
      {
        do: "tool",
        tool: "Bash",
        input: { command: "npm test" },
        output: "\u001b[32m32 通过\u001b[39m",
        exitCode: 0,
        ms: 3600,
      },
      {
        do: "say",
        text: "32 个测试全部通过。\n\n包邮门槛之前用**减完优惠的金额**去比，所以满减一用，运费就回来了。现在改成按原价判断，只动了 `src/shipping.ts` 里的一行。",
      },
    ],
  ],
};
