/** The notifications' inbox, their banners and their settings. */
export const notifications: Readonly<Record<string, string>> = {
  "No notifications yet": "还没有通知",
  "No unread notifications": "没有未读通知",
  "This project was deleted": "该项目已删除",
  "This session was deleted": "该会话已删除",
};
