/** The settings pages. */
export const settings: Readonly<Record<string, string>> = {
  Settings: "设置",
  Account: "账户",
  "Models & keys": "模型与密钥",
  check: "待处理",
  "{name} needs attention": "{name} 需要处理",
  Integrations: "集成",
  App: "应用",
  "Sign out": "退出登录",
  "Signing out…": "正在退出登录…",

  // Language and look
  Language: "语言",
  Appearance: "外观",
  "Color theme": "配色主题",
  "Display mode": "显示模式",
  Light: "浅色",
  Dark: "深色",
  System: "跟随系统",
  "System follows your device’s light or dark appearance.":
    "「跟随系统」会随设备的浅色或深色外观变化。",

  // General
  General: "通用",
  "Messages sent while the agent works": "Agent 工作时发送的消息",
  "Sends right away and shows as Queued; the agent starts on it when the current task ends.":
    "立即发出并标记为「排队中」，当前任务结束后智能体接着处理。",
  "Interrupts the running task so the agent changes course right away.":
    "打断正在进行的任务，让 Agent 立刻调整方向。",
  "Synced with the desktop app (set on the first device you signed in with). Harnesses that can’t take messages mid-task queue instead.":
    "与桌面客户端同步（以你最先登录的设备上的设置为准）。无法在任务中途接收消息的 Harness 会改为排队发送。",
  "Settings changed elsewhere and were refreshed · try again": "设置已在别处更改并刷新 · 请重试",

  // The account
  "Your account": "你的账号",
  "Full name": "姓名",
  Required: "必填",
  "Name can’t be empty": "姓名不能为空",
  "Name is too long": "姓名太长",
  "Profile saved": "资料已保存",
  "Signed in with": "登录方式",
  "You sign in with Google. Your password is managed there.":
    "你使用 Google 登录，密码由 Google 管理。",
  "You sign in with GitHub. Your password is managed there.":
    "你使用 GitHub 登录，密码由 GitHub 管理。",
  Personal: "个人",
  Subscription: "订阅",
  Subscribed: "已订阅",
  "No plan yet": "暂无套餐",
  Expires: "到期日",
  Renews: "续订日",
  "Delete account": "删除账号",
  "Deleting account…": "正在删除账号…",
  "Delete account?": "删除账号？",
  "Your account and all its data — sessions, projects, keys and the cloud computer — are deleted and can’t be recovered.":
    "你的账号及其全部数据（会话、项目、密钥和云主机）都将被删除，且无法恢复。",
  "Any active plan ends right away and isn’t refunded. Subscriptions on this platform are cancelled automatically.":
    "生效中的套餐会立即终止且不予退款。在本平台的订阅会自动取消。",
  "Couldn’t delete. Try again.": "删除失败，请重试。",

  // Devices
  Devices: "设备",
  Online: "在线",
  Offline: "离线",
  "Setting up": "正在准备",
  "Not set up": "未设置",
  Server: "服务器",
  Laptop: "笔记本电脑",
  "Desktop PC": "台式电脑",
  "Operating system": "操作系统",
  "Desktop client": "桌面客户端",
  Status: "状态",
  "The Tavrel works on this device through the desktop client. Working folders and permissions are set in the desktop client.":
    "Tavrel 通过桌面客户端在这台设备上工作。工作文件夹和权限在桌面客户端设置。",
  "This device was disconnected": "这台设备已断开连接",
  "Disconnect device": "断开设备",
  "Disconnect {name}?": "断开“{name}”？",
  "The Tavrel can no longer work on this device. Sessions that use it keep their drafts and stop sending. Connect it again from the desktop client.":
    "Tavrel 将无法再在这台设备上工作。使用它的会话会保留草稿并停止发送。需要时可从桌面客户端重新连接。",
  "Couldn’t disconnect. Try again.": "断开失败，请重试。",

  "Your first task on the cloud computer": "在云主机上的第一个任务",
  "Turn on admin access?": "要开启管理员权限吗？",
  "Admin access is on, so this agent can change the whole computer:":
    "管理员权限已开启，这个 Agent 可以更改整台主机：",
  "Your agent gets admin rights on the computer and can read credentials stored on it.":
    "你的 Agent 将拥有这台主机的管理员权限，并能读取其中保存的凭据。",
  "Approvals and branch limits become advisory, not enforced.":
    "审批和分支限制只作提醒，不再强制执行。",
  "Turning it off doesn’t undo changes already made. Rebuild the computer to fully reset it.":
    "关闭不会撤销已有更改。重建主机才能彻底还原。",
  "There’s no automatic repair yet; a broken system file may mean rebuilding the computer.":
    "暂无自动修复；系统文件损坏可能需要重建主机。",
  "I understand, start": "我已了解，开始",
  "Turn on": "开启",
  "Couldn’t save. Try again.": "保存失败，请重试。",
  OK: "好",

  "Token usage": "Token 用量",
  Cost: "费用",
  "Usage analytics": "用量统计",
  "Usage metric": "用量指标",
  "Time range": "时间范围",
  "Last 7 days": "近 7 天",
  "Last 14 days": "近 14 天",
  "Last 30 days": "近 30 天",
  "Last 90 days": "近 90 天",
  "All time": "全部时间",
  "By day": "按天",
  "By week": "按周",
  "By month": "按月",
  Models: "模型",
  "Your API keys": "你的 API Key",
  "Claude subscription": "Claude 订阅",
  "ChatGPT subscription": "ChatGPT 订阅",
  "OpenCode subscription": "OpenCode 订阅",
  "GitHub Copilot subscription": "GitHub Copilot 订阅",
  "GLM subscription": "GLM 订阅",
  "AI subscription": "AI 订阅",
  "Not billed per call": "不按调用计费",
  "No usage yet": "暂无用量",
  Unknown: "未知",
  "Untitled session": "未命名会话",
  "Tokens include subscription usage. Subscriptions aren’t billed per call, so their cost isn’t counted here.":
    "Token 用量包含订阅用量。订阅不按调用计费，因此这里不计其费用。",

  "via desktop": "来自桌面端",
  "Setting up your cloud computer…": "正在准备你的云主机…",
  "Cloud computer online": "云主机在线",
  "Model quota used up": "模型额度已用完",
  resets: "重置于",
  Complimentary: "赠送",
  "{brand} (desktop / web)": "{brand}（电脑 / 网页）",
  "Used up": "已用完",
  "Plenty left": "余量充足",
  "Manage subscription": "管理订阅",
  "Manage your subscription on the device where you subscribed to Plus.":
    "请在订阅 Plus 时所用的设备上管理订阅。",
  "Manage this subscription on your computer or on the web": "请在电脑或网页上管理这个订阅",
};
