/** What a session has made: its changes, files, pages, sub-agents and side chat. */
export const panel: Readonly<Record<string, string>> = {
  // The browser for the session's pages.
  Address: "地址",
  "Address or port": "地址或端口",
  browser: "浏览器",
  "Can’t connect right now": "暂时无法连接",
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
};
