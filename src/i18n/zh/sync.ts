/** How folders of the user's computers are kept in sync with the cloud. */
export const sync: Readonly<Record<string, string>> = {
  "Sync & devices": "同步与设备",
  "{n} conflict in {name}": "{name} 有 {n} 个冲突",
  "{n} conflicts in {name}": "{name} 有 {n} 个冲突",
  "this project": "此项目",
  "Sync is paused for this project until you choose": "在你选择之前，此项目暂停同步",
  "All devices": "所有设备",
  "This phone": "这部手机",
  "View only · doesn’t sync": "仅查看 · 不同步",
  online: "在线",
  "This phone doesn’t keep project files. It sees your computers’ files through the cloud.":
    "这部手机不保存项目文件，而是通过云端查看你电脑上的文件。",
  "Sync mode": "同步方式",
  Manual: "手动",
  "Local and cloud stay the same.": "本地与云端保持一致。",
  "Only syncs when you upload or download.": "仅在你上传或下载时同步。",
  "Set per project or session; the rest follow Auto.": "可按项目或会话分别设置，其余为自动。",
  "Per-project settings": "按项目设置",
  "Follow default": "跟随默认",
  "Pause sync": "暂停同步",
  "Changes catch up when you resume": "恢复后会补上期间的更改",
  "No folders are syncing yet": "还没有文件夹在同步",
  "Never synced": "从不同步",
  "Sync paused": "已暂停同步",
  "Sync resumed": "已恢复同步",

  // The state of a project
  conflict: "冲突",
  error: "出错",
  syncing: "同步中",
  synced: "已同步",
  paused: "已暂停",
  offline: "离线",
  "cloud only": "仅云端",
  "Upload to cloud?": "上传到云端？",
  "This project’s files are only on your computer. Upload it from the {brand} app on that computer.":
    "此项目的文件只在你的电脑上。请在那台电脑的 {brand} 应用中上传。",

  // Choosing between versions
  "Resolve conflicts": "解决冲突",
  "No conflicts": "没有冲突",
  "Everything in this project is in sync.": "此项目的内容已全部同步。",
  "Sync is paused for {name} until you choose. Your computer applies the choice next time it’s online.":
    "在你选择之前，{name} 暂停同步。你的电脑下次在线时会应用你的选择。",
  "Sync is paused until you choose. Your computer applies the choice next time it’s online.":
    "在你选择之前，同步会暂停。你的电脑下次在线时会应用你的选择。",
  Computer: "电脑",
  Cloud: "云端",
  Both: "两者都保留",
  "Kept as {name}": "另存为 {name}",
  "Version on this computer": "这台电脑上的版本",
  "Version on the cloud computer": "云电脑上的版本",
  "Merge with AI": "用 AI 合并",
  "Binary files can’t be merged": "二进制文件无法合并",
  "Not available yet": "暂不可用",
  "Apply & resume sync": "应用并恢复同步",
  "Applying…": "正在应用…",
  "Choices saved · your computer applies them when it’s online":
    "已保存选择 · 你的电脑在线时会应用",
};
