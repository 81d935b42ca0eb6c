/** Words, times and formats that many screens share. */
export const shared: Readonly<Record<string, string>> = {
  Cancel: "取消",
  Clear: "清除",
  Close: "关闭",
  "Close menu": "关闭菜单",
  "Failed to load": "加载失败",
  "In progress": "进行中",
  Message: "输入消息",
  "Nothing here yet": "这里还没有内容",
  Retry: "重试",
  Save: "保存",

  "{n}d": "{n} 天",
  "{n}h": "{n} 小时",
  "{n}m": "{n} 分钟",
  "{n}s": "{n} 秒",
  "{m}m {s}s": "{m} 分 {s} 秒",
  now: "刚刚",
  Yesterday: "昨天",
};
