/*
 * Gives the same short turn to whatever message reaches it: a thought, a read of a welcome note
 * and an answer that lists what to try. `/./` matches as soon as the text has one character that
 * is not a line break, so this reply must be tried after the more specific ones, or it would take
 * their messages. An empty message does not match.
 */
import type { Reply } from "../reply";

/** For any message that no other reply fits: says what this agent is and what it can show. */
export const introduce: Reply = {
  words: /./,
  scripts: [
    [
      {
        do: "think",
        text: "This is the local service, so there is no model behind me. I’ll say so, and show what a turn looks like.",
        ms: 3400,
      },
      {
        do: "tool",
        tool: "Read",
        input: { file_path: "notes/welcome.md" },
        path: "notes/welcome.md",
        output: "# Welcome\n\nEverything here is made up, and nothing leaves this machine.",
      },
      {
        do: "say",
        text: "I’m the stand-in agent of the **local service**. My work is scripted, but it travels the same road as the real thing: it streams in, it is logged, and it survives a lost connection.\n\nA few words make me do something else:\n\n- **look at the checkout** – a minute with all that I can do\n- **fix the tests** – I read, edit and run things\n- **publish it** – that can’t be undone, so I ask first, even with full access\n- **ask me something**, or **ask me everything** – questions, a secret, an email and more\n- **write a letter** – a longer answer\n\nSend another message while I work: it waits its turn, or steers me if the settings say so.",
      },
    ],
  ],
};

/**
 * The pattern is the same as in English, so it can’t tell the languages apart. The answer suggests
 * phrases to type: 结账, 修 or 测试, and 写 have to stay in the patterns of `checkoutZh`, `fixTestsZh`
 * and `writeDownZh`.
 */
export const introduceZh: Reply = {
  words: /./,
  scripts: [
    [
      {
        do: "think",
        text: "这里是本地服务，我背后没有模型。先说明这一点，再演示一轮对话是什么样子。",
        ms: 3200,
      },
      {
        do: "tool",
        tool: "Read",
        input: { file_path: "notes/welcome.md" },
        path: "notes/welcome.md",
        output: "# 欢迎\n\n这里的内容都是虚构的，不会离开这台电脑。",
      },
      {
        do: "say",
        text: "我是**本地服务**里的演示 Agent。我做的事是预先写好的，但走的路和真的一样：边做边传、写进日志、断线也不会丢。\n\n换几个词，我会做别的事：\n\n- **看看结账**：用一分钟演示我会做的事\n- **修一下测试**：读文件、改代码、跑命令\n- **发布出去**：这一步无法撤销，即使有完全访问权限也先问你\n- **问我一下**或**全都问我**：提问、要密钥、发邮件等等\n- **写一封信**：给你一段长一点的回答\n\n我工作的时候你也可以继续发消息：它会排队等着；如果设置里选了“即时调整”，我会马上照它改。",
      },
    ],
  ],
};
