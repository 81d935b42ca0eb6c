/*
 * Builds two scripted turns about a voucher that is counted twice, a long one in English and a
 * shorter one in Chinese. Both reproduce the failure, guard `restore`, ask before they reset the
 * test shop and then run the tests. The steps are plain data in playing order, so a step can lean
 * on earlier ones: the edit changes text that the read before it has shown. Each `plan` step
 * repeats the id `pln_checkout` and lists all its items again with their new status; under another
 * id it would be another list, not progress on this one.
 */
import type { Reply } from "../reply";
import { edit, read, run, say, think } from "../steps";
import { scriptFiles } from "./scriptFiles";

/**
 * Both turns use this one edit, so they leave the same line in `restore.ts`. The old text, with
 * its two leading spaces, occurs once in the `restore.ts` of `scriptFiles`; whoever rewords or
 * indents that line there has to change it here too. The English test output shows what the guard
 * is for: 40.00 was expected and 35.00 received, so a voucher worth 5.00 was taken off once too
 * often. With the guard, a code that the basket already holds is skipped, and one that it lacks is
 * still applied. The English answer quotes the new line as well.
 */
const guardRestore = edit(
  "src/basket/restore.ts",
  "  apply(basket, code);",
  "  if (!basket.has(code)) apply(basket, code);",
);

/** About a minute with everything that an agent does: the turn to watch when a screen is tried. */
export const checkout: Reply = {
  words: /\b(checkout|vouchers?|basket)\b/i,
  scripts: [
    [
      think(
        "A voucher that counts twice. Either the sum is wrong or it is made twice. The tests will tell which, so they come first.\n\nIf only saved baskets are affected, the place to look is where a basket comes back.",
        12_000,
      ),
      {
        do: "plan",
        plan: "pln_checkout",
        items: [
          { title: "Reproduce it", active_title: "Reproducing it", status: "in_progress" },
          { title: "Find where it is counted twice", status: "pending" },
          { title: "Run all tests", active_title: "Running all tests", status: "pending" },
        ],
      },
      {
        do: "group",
        title: "Reproduced the failing tests",
        source: "reasoning_summary",
        steps: [
          run(
            "npm test -- checkout",
            "✗ keeps one voucher when a basket comes back\n  expected 40.00, received 35.00\n\n41 passed, 2 failed",
            { ms: 8000, failed: true },
          ),
          read("src/basket/restore.ts", scriptFiles["src/basket/restore.ts"], { ms: 700 }),
        ],
      },
      say(
        "The total is right until a saved basket comes back. Then `restore` applies the voucher that is already in it once more.",
      ),
      {
        do: "plan",
        plan: "pln_checkout",
        items: [
          { title: "Reproduce it", status: "completed" },
          {
            title: "Find where it is counted twice",
            active_title: "Looking for others who count",
            status: "in_progress",
          },
          { title: "Run all tests", active_title: "Running all tests", status: "pending" },
        ],
      },
      {
        do: "delegate",
        task: "look for other callers",
        agent: "reviewer",
        brief: "Who else calls `apply` with a basket that may already hold a voucher?",
        steps: [
          run("grep -rn 'apply(' src", "src/basket/restore.ts:14\nsrc/basket/total.ts:31", {
            ms: 4000,
          }),
          read("src/basket/total.ts", "export const total = (basket) => …", { ms: 4000 }),
        ],
        summary: "Only `restore` does.",
      },
      {
        do: "group",
        title: "Guarded the way back",
        source: "reasoning_summary",
        steps: [
          guardRestore,
          edit(
            "src/basket/basket.ts",
            "  readonly vouchers: Voucher[] = [];\n",
            `  readonly vouchers: Voucher[] = [];

  /** A voucher counts once, however often its basket comes back. */
  has(code: string): boolean {
    return this.vouchers.some((voucher) => voucher.code === code);
  }
`,
          ),
        ],
      },
      {
        do: "ask",
        irreversible: true,
        approval: {
          kind: "permission",
          tool: "Bash",
          detail: "npm run seed -- --reset test-shop",
          question: "Reset the test shop, so that all tests can run?",
        },
        allowed: [run("npm run seed -- --reset test-shop", "120 products", { ms: 3000 })],
      },
      {
        do: "plan",
        plan: "pln_checkout",
        items: [
          { title: "Reproduce it", status: "completed" },
          { title: "Find where it is counted twice", status: "completed" },
          { title: "Run all tests", active_title: "Running all tests", status: "in_progress" },
        ],
      },
      run("npm test", "checkout 43 passed\nbasket 118 passed\nbilling 67 passed", { ms: 15_000 }),
      {
        do: "plan",
        plan: "pln_checkout",
        items: [
          { title: "Reproduce it", status: "completed" },
          { title: "Find where it is counted twice", status: "completed" },
          { title: "Run all tests", status: "completed" },
        ],
      },
      think("All green. Now say it so that it can be read in one go.", 3500),
      say(
        [
          "## What went wrong",
          "A saved basket counted its voucher **twice**: once when it was stored, and again when it came back. The total was off by one discount.",
          "- `restore.ts` now asks whether the basket already holds the code\n- `Basket` can say so itself, with `has`",
          "```ts\nif (!basket.has(code)) apply(basket, code);\n```",
          "## Results",
          "| Suite | Tests | Before | Now |\n| --- | ---: | --- | --- |\n| checkout | 43 | 2 failed | passed |\n| basket | 118 | passed | passed |\n| billing | 67 | passed | passed |",
          "Nobody else applies a voucher to a basket that may have one. The [release notes](https://example.com/notes) could do with a line about it.",
        ].join("\n\n"),
      ),
      {
        do: "result",
        payload: {
          sources: [
            { url: "https://example.com/vouchers", title: "How vouchers are counted" },
            { url: "https://docs.example.org/baskets", title: "Saved baskets" },
          ],
        },
      },
    ],
  ],
};

/**
 * The pattern has no `\b`, unlike the English one: JavaScript counts just ASCII letters, digits
 * and the underscore as word characters, so there is no boundary between Chinese characters. This
 * turn has two plan items instead of three and no subagent. Its plan appears twice, at the start
 * and after the last test run. The figures agree with the English turn: 41 passed and 2 failed
 * make 43 checkout tests, and 43 + 118 + 67 gives the 228 of the last run and the answer. The
 * reset hangs on the permission, while `npm test` follows it in the turn itself.
 */
export const checkoutZh: Reply = {
  words: /结账|优惠券|购物车/,
  scripts: [
    [
      think("优惠券算了两次。先跑测试，看是哪里多算的。", 6000),
      {
        do: "plan",
        plan: "pln_checkout",
        items: [
          { title: "复现问题", active_title: "正在复现问题", status: "in_progress" },
          { title: "修正恢复购物车的代码", status: "pending" },
        ],
      },
      {
        do: "group",
        title: "复现了失败的测试",
        source: "reasoning_summary",
        steps: [
          run("npm test -- checkout", "✗ 恢复购物车后只用一张优惠券\n\n41 通过，2 失败", {
            ms: 6000,
            failed: true,
          }),
          read("src/basket/restore.ts", scriptFiles["src/basket/restore.ts"]),
        ],
      },
      {
        do: "group",
        title: "修正了恢复逻辑",
        source: "reasoning_summary",
        steps: [guardRestore],
      },
      {
        do: "ask",
        irreversible: true,
        approval: {
          kind: "permission",
          tool: "Bash",
          detail: "npm run seed -- --reset test-shop",
          question: "要重置测试商店，再跑全部测试吗？",
        },
        allowed: [run("npm run seed -- --reset test-shop", "120 件商品", { ms: 3000 })],
      },
      run("npm test", "228 通过", { ms: 9000 }),
      {
        do: "plan",
        plan: "pln_checkout",
        items: [
          { title: "复现问题", status: "completed" },
          { title: "修正恢复购物车的代码", status: "completed" },
        ],
      },
      say(
        "## 原因\n\n保存过的购物车把优惠券**算了两次**：保存时一次，恢复时又一次。\n\n- `restore.ts` 现在会先看购物车里有没有这张券\n- 全部 228 个测试都通过了\n\n| 测试 | 之前 | 现在 |\n| --- | --- | --- |\n| 结账 | 2 失败 | 通过 |\n| 购物车 | 通过 | 通过 |",
      ),
    ],
  ],
};
