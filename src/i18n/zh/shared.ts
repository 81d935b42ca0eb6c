/** Words that many screens share. */
export const shared: Readonly<Record<string, string>> = {
  Cancel: "取消",
  Clear: "清除",
  Close: "关闭",
  "Close menu": "关闭菜单",
  "Failed to load": "加载失败",
  Message: "消息",
  "Nothing here yet": "这里还没有内容",
  Retry: "重试",
  Save: "保存",
  Untitled: "未命名",
};
