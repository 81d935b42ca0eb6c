/** Home, the drawer, and the lists of sessions and projects. */
export const shell: Readonly<Record<string, string>> = {
  Archive: "归档",
  Archived: "已归档",
  "Copy session ID": "复制会话 ID",
  Earlier: "更早",
  "Move to project": "移到项目",
  Other: "其他",
  Pin: "置顶",
  Pinned: "置顶",
  Rename: "重命名",
  "Rename session": "重命名会话",
  "Session ID copied": "已复制会话 ID",
  "Session name": "会话名称",
  Today: "今天",
  Unpin: "取消置顶",
};
