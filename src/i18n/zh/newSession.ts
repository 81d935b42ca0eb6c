/** The new-session sheet, its places and folders. */
export const newSession: Readonly<Record<string, string>> = {
  "What should we work on?": "要做点什么？",
  Start: "开始",
  "Voice to text isn’t available yet. The recording was attached.":
    "暂不支持语音转文字，录音已添加为附件。",
  "Couldn’t upload attachments: {why}": "附件上传失败：{why}",
  "This session can’t run right now.": "这个会话现在无法运行。",
  "The cloud host isn’t available right now, so this message hasn’t started. You can change the run location to one of your devices.":
    "云主机暂时不可用，这条消息还没有开始处理。你可以把运行位置改为自己的设备。",

  "Cloud workspace": "云端工作区",
  "This project is only on a device and can’t run on the cloud computer":
    "这个项目只在设备上，无法在云主机上运行",
  "Not available here": "此处不可用",
  "Running on your devices isn’t available for this account": "当前账号不能在自己的设备上运行",
  "Device offline. Try again when it’s back online.": "设备离线，请等它上线后再试。",
  "Execution disabled": "已关闭执行",
  "This project is not on this device": "这个项目不在这台设备上",
  "Running on a device supports only Radiza Duze for now": "在设备上运行目前只支持 Radiza Duze",
  "The selected environment isn’t available. Choose another one": "所选环境不可用，请换一个",

  "No project": "无项目",
  "Just chat — no repository or files": "只聊天，不带仓库和文件",
  "GitHub repositories": "GitHub 仓库",
  "On the cloud computer": "云主机上",
  "Local folders": "本地文件夹",
  "Project not found": "找不到项目",
  "This project has no recorded computer, so it can’t run": "这个项目没有记录所在的电脑，无法运行",
  "The device this project is on was removed": "这个项目所在的设备已被移除",
  "Couldn’t load your devices": "无法加载你的设备",
  "This project is only on another computer and can’t run here":
    "这个项目只在另一台电脑上，无法在这里运行",

  "New project": "新建项目",
  "Import from GitHub": "从 GitHub 导入",
  "Clone a repository to the cloud computer": "把仓库克隆到云主机",
  "Cloned onto the cloud computer.": "仓库会克隆到云主机上。",
  "Connect GitHub": "连接 GitHub",
  "Pick a repository after connecting": "连接后再选择仓库",
  "Already added": "已添加",
  "Loading…": "加载中…",
  "No repositories found": "没有找到仓库",
  "Cloning to the cloud computer": "正在克隆到云主机",
  "Start empty": "从空项目开始",
  "A blank project on the cloud computer": "云主机上的空白项目",
  "New empty project": "新建空项目",
  "Created on the cloud computer with an empty Git repository.":
    "在云主机上创建，带一个空的 Git 仓库。",
  "Created on the cloud computer": "已在云主机上创建",
  "Still loading your account. Try again in a moment.": "账号还在加载，请稍后再试。",
};
