/** Which model a session runs with, and what its agent may do unasked. */
export const models: Readonly<Record<string, string>> = {
  Source: "来源",
  Model: "模型",
  Choose: "请选择",
  Subscriptions: "订阅",
  "API key": "API Key",
  "Harness is locked after the first message": "发出第一条消息后，Harness 不能再更改",
  "Needs a higher plan": "需要更高的套餐",
  "Not available with this harness": "当前 Harness 不可用",
  "This model isn’t in your sources any more. Choose a source to continue.":
    "你的来源中已没有这个模型，请选择一个来源后继续。",
  "Can’t run {harness}": "无法运行 {harness}",
  "Accounts that can’t run {harness} are dimmed.": "无法运行 {harness} 的账号显示为灰色。",
  "New sessions start on your default source (Settings › Models & keys).":
    "新会话使用你的默认来源（设置 › 模型与密钥）。",
  "Uses your {name} {plan} subscription.": "使用你的 {name} {plan} 订阅。",
  "Billed to your API key {key}": "费用计入你的 API Key {key}",
  "Billed by tokens.": "按 token 计费。",
  "Plus model quota is used up for this period.": "本周期的 Plus 模型额度已用完。",
  "Included in Plus.": "包含在 Plus 中。",
  "Compact the conversation?": "要压缩对话吗？",
  "The new model has a smaller context window. Earlier messages will be summarized before it continues.":
    "新模型的上下文窗口更小，继续之前会先总结较早的消息。",
  Switch: "切换",
  "Can’t switch while the agent is working. Try again after this turn.":
    "Agent 工作时无法切换，请在本轮结束后再试。",

  Effort: "推理强度",
  "Reasoning effort": "推理强度",
  Minimal: "最低",
  Low: "低",
  "Light (reasoning effort)": "轻度",
  Medium: "中",
  High: "高",
  Extra: "超高",
  "Extra High": "超高",
  "Extra high": "超高",
  Max: "最高",
  Ultra: "极致",
  Recommended: "推荐",
  "5× or more usage": "用量 5 倍或以上",
  "Parallel subagents": "子智能体并行",
  "Higher effort means more thorough responses, but takes longer and uses your limits faster.":
    "强度越高，回答越周全，但耗时更长，额度也用得更快。",
  "More reasoning gives more thorough answers, but is slower and uses more. Max and Ultra are for the hardest tasks.":
    "推理越多，回答越周全，但速度更慢、用量更大。「最高」和「极致」适合最难的任务。",
  "Higher effort reasons longer before answering.": "强度越高，回答前推理得越久。",
  "Splits the task into parallel sub-tasks.": "把任务拆成并行子任务。",
  "Uses your subscription quota faster.": "订阅额度会用得更快。",
  "Billed by tokens; usage rises noticeably.": "按 token 计费，用量明显增加。",

  // The forms with "on this device" are made by `localizeWhere`, so no source file holds them.
  "How should agent actions be approved?": "如何批准 Agent 的操作？",
  "Learn more": "了解更多",
  "Ask for approval": "请求批准",
  "Always ask before editing outside the environment or using the internet":
    "在环境之外编辑文件或访问互联网前，始终先询问",
  "Approve for me": "替我批准",
  "Only ask for actions detected as potentially unsafe": "仅在检测到可能不安全的操作时询问",
  "Unrestricted internet and file access inside the cloud environment":
    "在云端环境内不受限制地访问互联网和文件",
  "Unrestricted internet and file access on this device": "在这台设备上不受限制地访问互联网和文件",
  "Cloud default": "云端默认",
  "Limited by the machine’s policy": "受这台机器的策略限制",
  "Turn on full access?": "要开启完全访问吗？",
  "The agent will be able to run commands, use the internet, and create and edit any file in the cloud environment without asking you. This includes but is not limited to:":
    "Agent 将不经询问就能运行命令、使用互联网，并创建和编辑云端环境中的任何文件。包括但不限于：",
  "The agent will be able to run commands, use the internet, and create and edit any file on this device without asking you. This includes but is not limited to:":
    "Agent 将不经询问就能运行命令、使用互联网，并创建和编辑这台设备上的任何文件。包括但不限于：",
  "Files and folders": "文件和文件夹",
  "Read, create, modify, upload or delete any file in the cloud environment":
    "读取、创建、修改、上传或删除云端环境中的任何文件",
  "Read, create, modify, upload or delete any file on this device":
    "读取、创建、修改、上传或删除这台设备上的任何文件",
  "Terminal commands": "终端命令",
  "Run commands, install software and change the environment setup":
    "运行命令、安装软件和更改环境配置",
  "Internet and connected services": "互联网和已连接的服务",
  "Visit websites, send data, and push code through your connected GitHub":
    "访问网站、发送数据，通过已连接的 GitHub 推送代码",
  "This comes with risks like loss or exposure of sensitive data and prompt injection. You can turn it off any time.":
    "这会带来敏感数据丢失或泄露、提示词注入等风险。你可以随时关闭。",
  Confirm: "确认",
};
