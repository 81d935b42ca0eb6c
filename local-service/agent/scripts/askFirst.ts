/*
 * Two replies, one for each language, for messages that want something published, deleted or sent.
 * Each script first shows the recent commits, then asks leave for the publish command, and runs
 * that command only in the `allowed` branch; a denial leads to a sentence and no further tool
 * call.
 */
import type { Reply } from "../reply";

/**
 * The texts depend on each other: the log lists three commits, and the question and both
 * follow-ups speak of three changes. `detail` repeats the command of the allowed step, so the user
 * agrees to exactly what is shown as run. The pattern takes whole words, so "publish" matches and
 * "published" does not.
 */
export const askFirst: Reply = {
  words: /\b(publish|deploy|release|push|delete|remove|send)\b/i,
  scripts: [
    [
      {
        do: "tool",
        tool: "Bash",
        input: { command: "git status --short && git log --oneline -3" },
        output:
          "3f2c9d1 Opening hours follow the calendar\n8a01b77 Seed list for spring\n51d0e4a Smaller pictures",
        exitCode: 0,
      },
      {
        do: "ask",
        irreversible: true,
        approval: {
          kind: "permission",
          tool: "Bash",
          detail: "npm run publish -- --to production",
          question: "Publish these three changes to the live site?",
        },
        allowed: [
          {
            do: "tool",
            tool: "Bash",
            input: { command: "npm run publish -- --to production" },
            output:
              "Building … done in 6.1 s\nUploading 17 of 48 files …\rUploading 48 files … done\nLive",
            exitCode: 0,
            ms: 6400,
          },
          {
            do: "say",
            text: "It’s live. Three changes went out: the opening hours, the seed list for spring, and smaller pictures. The start page now loads in about half the time.",
          },
        ],
        denied: [
          {
            do: "say",
            text: "All right, nothing was published. The three changes stay on the branch `spring` until you want them.",
          },
        ],
      },
    ],
  ],
};

/**
 * Here the log and the question agree on two changes. The output has three lines, as `\r` does not
 * split one, so at 6000 ms its pieces come after 1500, 1500 and 3000 ms.
 */
export const askFirstZh: Reply = {
  words: /发布|上线|部署|推送|删除|发送/,
  scripts: [
    [
      {
        do: "tool",
        tool: "Bash",
        input: { command: "git log --oneline -2" },
        output: "9b1e0c4 首页换成春季海报\n20fd7aa 修正运费计算",
        exitCode: 0,
      },
      {
        do: "ask",
        irreversible: true,
        approval: {
          kind: "permission",
          tool: "Bash",
          detail: "npm run publish -- --to production",
          question: "把这两处改动发布到线上吗？",
        },
        allowed: [
          {
            do: "tool",
            tool: "Bash",
            input: { command: "npm run publish -- --to production" },
            output: "构建完成，用时 5.8 秒\n已上传 12 个文件，共 36 个\r已上传 36 个文件\n已上线",
            exitCode: 0,
            ms: 6000,
          },
          { do: "say", text: "已经上线了：首页换成了春季海报，运费计算也修好了。" },
        ],
        denied: [{ do: "say", text: "好的，没有发布。改动留在 `spring` 分支上，需要时再说。" }],
      },
    ],
  ],
};
