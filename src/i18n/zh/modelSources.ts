/** What pays for models: the plan, subscriptions and API keys. */
export const modelSources: Readonly<Record<string, string>> = {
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

  // The list of them
  "Runs on your plan’s quota.": "使用你订阅套餐的额度。",
  "Included in your plan. Amounts aren’t shown; when the quota runs out, turns move on to the next source in your usage priority.":
    "包含在你的套餐中，不显示具体用量。额度用完后，会按使用优先级改用下一个来源。",
  "Included in your plan. Amounts aren’t shown.": "包含在你的套餐中，不显示具体用量。",
  "{n} model in the picker": "选择器中有 {n} 个模型",
  "{n} models in the picker": "选择器中有 {n} 个模型",
  "API keys": "API Key",
  "{n} model": "{n} 个模型",
  "{n} models": "{n} 个模型",
  "Usage priority": "使用优先级",
  "{name} first": "优先使用 {name}",
  "Which source’s usage is used first when several offer the same model.":
    "多个来源提供同一个模型时，先使用哪个来源的用量。",

  // The plan's models
  "Plus models": "Plus 模型",
  "Plus models aren’t available yet.": "Plus 模型暂不可用。",
  "Included in Plus. Selected models show up in the model picker.":
    "包含在 Plus 中。选中的模型会显示在选择器中。",
  "Removed model {name}": "已移除模型 {name}",
  "Keep at least one model": "请至少保留一个模型",
  "Restore default models": "恢复默认模型",
  "Your plan changed, so all its models are shown again.":
    "你的套餐已更改，因此重新显示其全部模型。",
  "Search {n} model included in Plus": "搜索 Plus 包含的 {n} 个模型",
  "Search {n} models included in Plus": "搜索 Plus 包含的 {n} 个模型",
  "{n} result": "{n} 个结果",

  // The order in which they are used up
  "When several sources offer the same model, usage comes from the top of this list first.":
    "多个来源提供同一个模型时，从列表最上方的来源开始使用。",
  "Claude subscriptions only run Radiza Duze. A source is never swapped for a different model.":
    "Claude 订阅只能运行 Radiza Duze。切换来源时，绝不会换成其他模型。",
  "Move on automatically": "自动切换到下一个",
  "Add an API key to use this.": "添加 API Key 后即可使用。",
  "When a source runs out or fails, the turn continues on the next one with the same model. If none has it, you’re asked first.":
    "来源用完或出错时，本轮会在下一个提供同一模型的来源上继续；如果都没有，会先询问你。",
  "Off: when a source runs out or fails, the turn stops and asks you to switch source or model.":
    "已关闭：来源用完或出错时，本轮会停下，请你切换来源或模型。",
};
