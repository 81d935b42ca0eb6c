/** The chat: its list, composer, sheets and panel. */
export const chat: Readonly<Record<string, string>> = {
  Attachment: "附件",
  "Branched from": "分叉自",
  "Conversation map": "对话导航",
  Edit: "编辑",
  Fork: "分叉",
  "Fork from here?": "从这里分叉？",
  "Getting Plus ready": "正在准备 Plus",
  "Included in Plus": "包含在 Plus 中",
  "Move to side chat": "移到侧边聊天",
  "Not sent": "未发送",
  "Only the conversation is copied. Files stay as they are in the project.":
    "只复制对话，文件保持项目当前状态。",
  "Queue paused": "队列已暂停",
  Queued: "排队中",
  "Queued message": "排队中的消息",
  "Quota used up": "额度已用完",
  Remove: "移除",
  "Send now": "立即发送",
  "Sent into the running task": "已发给正在运行的任务",
  "Started from": "发起自",
  "Task summary": "任务摘要",
  "Temporarily unavailable": "暂时不可用",
  "The cloud host isn’t available right now, so this message hasn’t started.":
    "云主机暂时不可用，这条消息还没有开始处理。",
  "The original session was deleted": "原会话已删除",
  "This queued message has attachments that can’t be edited on the phone":
    "这条排队消息带有附件，无法在手机上编辑",
  "This session is archived": "此会话已归档",
};
