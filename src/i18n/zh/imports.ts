/** Sessions that were recorded elsewhere, on their way into the workspace. */
export const imports: Readonly<Record<string, string>> = {
  "Import sessions": "导入会话",
  "Import from .cshare file": "从 .cshare 文件导入",
  "Pick a session package exported from {brand}.": "选择从 {brand} 导出的会话包。",
  "Reading file…": "正在读取文件…",
  "Uploading…": "正在上传…",
  "Importing…": "正在导入…",
  "Refresh sessions": "刷新会话",
  "You’ve used the {n} import for today. Try again tomorrow.":
    "今天的 {n} 次导入已用完，请明天再试。",
  "You’ve used all {n} imports for today. Try again tomorrow.":
    "今天的 {n} 次导入已用完，请明天再试。",
  "Imported · {n} message": "已导入 · {n} 条消息",
  "Imported · {n} messages": "已导入 · {n} 条消息",
  "Open existing chat": "打开已有会话",

  // What could be imported
  "Session source": "会话来源",
  "All sources": "全部来源",
  "Hidden sessions": "隐藏的会话",
  "Search sessions or folders": "搜索会话或文件夹",
  "Sessions run in Corvane": "Corvane 运行过的会话",
  "Sessions in temporary folders": "临时文件夹中的会话",
  "Internal tasks (auto reviews, subagents)": "内部任务（自动审查、子智能体）",
  "Imported sessions": "已导入的会话",
  "No sessions to import here": "这里没有可导入的会话",
  "Sessions from Codex, Radiza Duze and other tools are listed in {brand} on the computer they ran on.":
    "Codex、Radiza Duze 等工具的会话，会列在运行它们的电脑上的 {brand} 中。",
  "No matches": "没有匹配项",
  "Clear filters": "清除筛选",
  "Select all results": "全选结果",
  "Select project": "选择项目",
  "{n} selected": "已选 {n} 项",
  "Clear selection": "清除选择",
  "Import these sessions from {brand} on your computer.": "请在电脑上的 {brand} 中导入这些会话。",

  // Why an import has failed
  "Only .cshare session packages can be imported": "只能导入 .cshare 会话包",
  "The file is too large. Session packages can be up to 50 MB": "文件太大，会话包不能超过 50 MB",
  "The session package is damaged and can’t be read. Export it again":
    "会话包已损坏，无法读取。请重新导出",
  "This session package version isn’t supported. Export it again with the latest app":
    "不支持此版本的会话包。请用最新版应用重新导出",
  "Session packages from this source aren’t supported yet. Radiza Duze, Codex and Corvane are supported":
    "暂不支持此来源的会话包。目前支持 Radiza Duze、Codex 和 Corvane",
  "This file isn’t a session record that can be imported": "此文件不是可导入的会话记录",
  "The upload was incomplete. Import again": "上传不完整，请重新导入",
  "The uploaded file doesn’t match the one you chose. Import again":
    "上传的文件与所选文件不一致，请重新导入",
  "This session was already imported": "此会话已导入过",
  "The file hasn’t finished uploading. Import again": "文件尚未上传完成，请重新导入",
  "The selected project is only on this computer and can’t be imported to the cloud. Choose another project or import as a standalone chat":
    "所选项目仅在此电脑上，无法导入云端。请选择其他项目，或作为独立会话导入",
  "Redaction is temporarily unavailable. Try again later": "脱敏处理暂时不可用，请稍后再试",
  "The import took too long and was stopped. Import again": "导入时间过长，已停止。请重新导入",
  "Too many imports right now. Try again later": "当前导入过多，请稍后再试",
  "Upload failed (HTTP {status}). Import again": "上传失败（HTTP {status}），请重新导入",
  "Network error. The import didn’t finish. Try again": "网络错误，导入未完成，请重试",
  "You’ve reached today’s limit of {n} import. Try again tomorrow":
    "已达到今天 {n} 次导入的上限，请明天再试",
  "You’ve reached today’s limit of {n} imports. Try again tomorrow":
    "已达到今天 {n} 次导入的上限，请明天再试",
  "Import failed: {msg}": "导入失败：{msg}",
  "Import failed. Try again": "导入失败，请重试",
  "You left the page. The import continues in the background; check the sidebar later":
    "你已离开此页面。导入会在后台继续，稍后可在侧边栏查看",
};
