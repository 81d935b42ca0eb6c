/** What pays for models: the plan, subscriptions and API keys. */
export const modelSources: Readonly<Record<string, string>> = {
  "Included in Plus": "包含在 Plus 中",
  "Authorization expired": "授权已过期",
  "Reconnect to keep using this plan": "重新连接后可继续使用该套餐",
  "Signed in from the terminal": "从终端登录",
  "The agent can read this credential": "Agent 可以读取这份凭据",
  "Signed in from the terminal — the agent can read this credential":
    "从终端登录，Agent 可以读取这份凭据",
  "Status unknown": "状态未知",
  "Enter a name": "请输入名称",
  "Names can be up to 32 characters": "名称最多 32 个字符",
  "Another account already uses this name": "已有其他账号使用这个名称",

  // The work outside chats
  "AI assistant": "AI 助理",
  Default: "默认",
  "Handles background work outside chats, like resolving merge conflicts and carrying context across chats. A low-cost, fast model is picked by default.":
    "处理对话之外的后台工作，例如解决合并冲突、在对话之间传递上下文。默认选用成本低、速度快的模型。",
  Added: "已添加",
};
