/** What a session has made: its changes, files, pages, sub-agents and side chat. */
export const panel: Readonly<Record<string, string>> = {
  // Its tabs.
  Browser: "浏览器",
  Changes: "改动",
  "Cloud tasks keep running. You can watch the live view or take over.":
    "云端任务会继续运行。你可以查看实时画面，也可以接管操作。",
  "Linux cloud computer": "Linux 云主机",
  "Side chat": "侧边聊天",
  "Sub-agents": "子代理",
  "Take over the cloud computer": "接管云主机",
  "View live": "查看实时画面",

  // Changes.
  "{n} file": "{n} 个文件",
  "{n} files": "{n} 个文件",
  "All uncommitted": "全部未提交",
  "Last turn": "上一轮",
  "No changes yet": "还没有改动",
  "No text changes to show (binary file or rename).":
    "没有可显示的文本改动（二进制文件或重命名）。",
  "Overwritten since": "之后被覆盖",
  "Session changes": "会话改动",

  // Files.
  "{n} KB": "{n} KB",
  "Couldn’t load the preview": "无法加载预览",
  "No files": "没有文件",
  "Project files": "项目文件",
  "Showing the first 256 KB.": "仅显示前 256 KB。",
  "Standalone chats have no project files.": "独立对话没有项目文件。",
  "View source": "查看源码",
  "Your cloud computer’s runtime is out of date and can’t preview files yet. Try again after it updates.":
    "云主机的运行环境版本过旧，暂时无法预览文件。请在更新后重试。",

  // Sub-agents.
  "All sub-agents": "全部子代理",
  "Failed · go back to the main session to handle it": "失败 · 请回到主会话处理",
  Finished: "已结束",
  "No sub-agents yet": "还没有子代理",
  "Read only": "只读",
  "Stop this sub-agent": "停止这个子代理",
  "Sub-agent": "子代理",
  "Sub-session": "子会话",
  "Sub-sessions": "子会话",
  "The main agent keeps working; background results merge in when they finish.":
    "主 Agent 会继续工作，后台结果完成后会自动合并。",
  "To change what it does, tell the main session.": "如需调整，请在主会话中说明。",
  "Waiting for you": "等待你处理",
  "Working…": "进行中…",

  // The browser for the session's pages.
  Address: "地址",
  "Address or port": "地址或端口",
  Forward: "前进",
  Loading: "正在加载",
  "Nothing to preview yet": "还没有可预览的页面",
  "Only http and https addresses can be previewed": "只能预览 http 和 https 地址",
  "Only pages from this task’s cloud computer open here. Open other sites in your browser.":
    "这里只能打开本任务云主机上的页面。其他网站请在浏览器中打开。",
  Ports: "端口",
  "Preparing a secure connection…": "正在建立安全连接…",
  "It retries automatically. You can go back to the conversation.":
    "会自动重试，你可以先回到对话。",
  Reload: "重新加载",
  "Retry now": "立即重试",
  "The dev server may have stopped, or the page limits embedded access.":
    "开发服务器可能已停止，或该页面不允许嵌入访问。",
  "This conversation can’t preview cloud computer ports": "这个对话无法预览云主机端口",
  "This page can’t be embedded": "无法在这里显示该页面",
  "When the agent starts a dev server, its pages show up here.":
    "Agent 启动开发服务器后，页面会显示在这里。",

  // The side chat.
  "Ask about this conversation without interrupting the main task.":
    "问问这个对话里的事，不会打断主任务。",
  "Couldn’t open a side chat": "无法打开侧边聊天",
  "Couldn’t send. Your message is kept.": "未能发送，你的消息已保留。",
  "Not enough balance to continue.": "余额不足，无法继续。",
  "Send side chat": "发送侧边聊天消息",
  "Side chat message": "侧边聊天消息",
  "Side chats are temporary and disappear when you close the app.":
    "侧边聊天是临时的，关闭应用后就会消失。",
  "Stop side chat": "停止侧边聊天",
  "The cloud computer isn’t reachable.": "无法连接云主机。",
  "The conversation is too long for a side chat.": "对话太长，无法使用侧边聊天。",
  "The model account couldn’t sign in. Check it in Models & keys.":
    "模型账号无法登录，请在「模型与密钥」里检查。",
  "The subscription isn’t active.": "订阅未生效。",
  "This model isn’t available right now.": "这个模型暂时不可用。",
  "This request was blocked by policy.": "这个请求因政策限制被拦截。",
  "Too many requests. Try again in a moment.": "请求太频繁，请稍后再试。",
};
