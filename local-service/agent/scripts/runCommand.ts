/*
 * Answers slash commands in either language with the same `git diff --stat` step and a fixed text.
 */
import type { Reply } from "../reply";
import { run, say } from "../steps";

/** Messages that begin with a slash and the name of a command. */
const words = /^\/[\w:-]+/;

/**
 * `/docs:check site` matches; a slash that stands alone or after a space does not. Without a `g`
 * flag the shared pattern keeps no position between matches.
 */
export const runCommand: Reply = {
  words,
  scripts: [
    [
      run("git diff --stat", " site/index.html | 4 ++--\n 1 file changed"),
      say(
        "That was a slash command, so I followed its instructions instead of guessing.\n\n- I went through this session’s changes\n- nothing in them needs your attention\n\nAnything behind the command’s name tells me what to look at.",
      ),
    ],
  ],
};

export const runCommandZh: Reply = {
  words,
  scripts: [
    [
      run("git diff --stat", " site/index.html | 4 ++--\n 1 file changed"),
      say(
        "这是一条斜杠命令，我按它的说明做了，没有自己猜。\n\n- 看过了这个会话的改动\n- 没有需要你处理的地方\n\n命令名后面的文字会告诉我该看哪里。",
      ),
    ],
  ],
};
