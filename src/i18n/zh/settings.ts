/** The settings pages. */
export const settings: Readonly<Record<string, string>> = {
  Settings: "设置",
  Account: "账户",
  "Your account": "你的账号",
  Language: "语言",
  Appearance: "外观",
  "Display mode": "显示模式",
  Light: "浅色",
  Dark: "深色",
  System: "跟随系统",
  "Sign out": "退出登录",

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

  Complimentary: "赠送",
  "{brand} (desktop / web)": "{brand}（桌面端或网页）",
  "Used up": "已用完",
  "Plenty left": "余量充足",
  "Manage subscription": "管理订阅",
  "Manage your subscription on the device where you subscribed to Plus.":
    "请在订阅 Plus 时所用的设备上管理订阅。",
  "Manage this subscription on your computer or on the web": "请在电脑或网页上管理这个订阅",
};
