/** The notifications' inbox, their banners and their settings. */
export const notifications: Readonly<Record<string, string>> = {
  All: "全部",
  "All marked read": "已全部标为已读",
  "Approvals, finished sessions, schedules and billing updates show up here.":
    "审批、完成的会话、定时任务和账单更新会显示在这里。",
  "Check your connection and try again.": "请检查网络连接后重试。",
  "Couldn’t load notifications": "无法加载通知",
  Filter: "筛选",
  "Mark all read": "全部标为已读",
  "No notifications yet": "还没有通知",
  "No unread notifications": "没有未读通知",
  "That’s everything from the last 30 days": "最近 30 天的通知都在这里了",
  "This project was deleted": "该项目已删除",
  "This session was deleted": "该会话已删除",
  Unread: "未读",
};
