/** Words that many screens share. */
export const shared: Readonly<Record<string, string>> = {
  "Failed to load": "加载失败",
  Message: "消息",
  "Nothing here yet": "这里还没有内容",
  Untitled: "未命名",
};
