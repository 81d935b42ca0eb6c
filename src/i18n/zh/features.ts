/** The capabilities index and the pages of the workspace's features. */
export const features: Readonly<Record<string, string>> = {
  // What the cloud can do
  "Cloud capabilities": "云端能力",
  "Capability groups": "能力列表",
  "A compact view of the Tavrel capability set. Each row maps to a touch-ready flow in the desktop source prototype.":
    "Tavrel 能力一览。每一行都对应桌面端原型中的一个流程，并已适配触屏操作。",
  "Input and slash commands": "输入与斜杠命令",
  "Filter tools, insert a command, and see why an item is disabled.":
    "筛选工具、插入命令，并查看某项不可用的原因。",
  "Offline recovery": "离线恢复",
  "Pause locally when the device loses connection and resume after reconnect.":
    "设备断开连接时在本地暂停，重新连接后继续。",
  Machines: "设备",
  "View device version, status, details, and remove a device.":
    "查看设备的版本、状态和详情，也可以移除设备。",
  "Machine policy": "设备策略",
  "Keep permission limits, secret scope, and environment validation visible.":
    "随时查看权限上限、密钥范围和环境变量。",
  "Subagent history": "子会话历史",
  "Collapse completed subagents while keeping active work visible.":
    "收起已完成的子智能体，进行中的工作始终可见。",
  "Human assistance": "人工协助",
  "Open a live view for an agent that needs a person to continue.":
    "当 Agent 需要人来继续时，打开实时画面。",
  "Queue and steer": "排队发送与即时调整",
  "Choose how a message reaches a running task.": "选择消息如何送达正在运行的任务。",
  "Approval requests": "审批请求",
  "Review multiple approvals, questions, choices, and secrets above the composer.":
    "在输入框上方处理多个审批、问题、选项和密钥请求。",
  "Track upload progress, retry failures, and reference local files.":
    "查看上传进度、重试失败的上传，并引用本地文件。",
  "Preview safety": "预览安全",
  "Prepare a secure connection and recover when the preview cannot load.":
    "准备安全连接，并在预览无法加载时恢复。",
  "Runtime selection": "运行位置选择",
  "Choose the Tavrel, local harness, project, and permission in one place.":
    "在一处选择 Tavrel、本地 Harness、项目和权限。",
  "Plugin library": "插件库",
  "View the Plugins, MCP, and Skills available on the cloud computer.":
    "查看云电脑上可用的插件、MCP 和 Skills。",
  "Sensitive paths": "敏感路径",
  "Grant a single-use permission and show when it expires.": "授予一次性权限，并显示何时过期。",
  "Execution log": "执行日志",
  "See the selected device, stop a run, and reconnect without losing context.":
    "查看所选设备、停止运行，并在不丢失上下文的情况下重新连接。",
  "Project preview": "项目预览",
  "Open project ports and files through the same mobile entry.":
    "从同一个入口打开项目的端口和文件。",
  Sharing: "分享",
  "Set a share scope and expiry, then copy or revoke the link.":
    "设置分享范围和有效期，然后复制或撤销链接。",
  "Project export": "项目导出",
  "Confirm a package, download it, and retry expired or failed links.":
    "确认并下载导出包，链接过期或失败时可以重试。",
  "Scan again and retry only projects that failed to import.": "重新扫描，只重试导入失败的项目。",

  // Titles of the pages, and what they have in common
  "Device management": "设备管理",
  "Device permissions": "设备权限",
  Runtime: "运行位置",
  "This works inside a session. Open a session to use it.": "此功能在会话中使用。请打开一个会话。",
  "Open sessions": "打开会话列表",
  "Not available on mobile": "手机上不可用",
  "Create a project on desktop or web first.": "请先在桌面端或网页端创建项目。",

  // What is known of a device
  Removed: "已移除",
  "Ask first": "先询问",
  "No limit": "不限制",
  "Execution off": "执行已关闭",
  "Custom folders": "自定义文件夹",
  "Whole device": "整台设备",
  "Project folders": "项目文件夹",
  "All workspace secrets": "工作区的所有密钥",
  "No secrets sent": "不发送密钥",
  "{n} workspace secret": "{n} 个工作区密钥",
  "{n} workspace secrets": "{n} 个工作区密钥",
  "Always denied": "始终拒绝",
  "Confirm each time": "每次确认",

  // Devices
  "No devices yet": "还没有设备",
  "Sign in on a desktop to add it here.": "在电脑上登录后，设备会显示在这里。",
  "Execution scope": "执行范围",
  "Permission limit": "权限上限",
  "View permissions": "查看权限",
  "Remove device": "移除设备",
  "Remove {name}?": "移除 {name}？",
  "The device’s access is revoked. Sessions that use it keep their target and drafts but stop sending.":
    "该设备的访问权限将被撤销。使用它的会话会保留目标和草稿，但不再发送。",

  // A device's permissions
  "Permissions from another device": "另一台设备的权限",
  "Viewable on your phone. System folders and the permission limit are changed in that device’s desktop app.":
    "可以在手机上查看。系统文件夹和权限上限需在该设备的桌面客户端中更改。",
  "Secrets sent": "发送的密钥",
  "Environment variable names": "环境变量名",
  None: "无",
  "Read-only: your phone doesn’t change system permissions on remote devices.":
    "只读：手机不会更改远程设备的系统权限。",

  // Where agents run their tools
  "The Tavrel keeps running in the cloud. Choose where it runs tools when you start a task.":
    "Tavrel 始终在云端运行。开始任务时可以选择它在哪里运行工具。",
  "Cloud workspace · full access": "云端工作区 · 完全访问",
  "Execution device is fixed per task": "每个任务的执行设备固定不变",
  "A task keeps the device it started on. To use another device, start a new task and pick it there.":
    "任务会一直使用开始时的设备。要换用其他设备，请新建任务并在那里选择。",
  "Local harness": "本地 Harness",
  "iOS and Android don’t run the desktop harness. Use the desktop app on that computer.":
    "iOS 和 Android 不运行桌面端 Harness。请在那台电脑上使用桌面客户端。",
  "New task": "新任务",
  "View execution log": "查看执行日志",

  // The log of a device
  "Disconnected · tasks pause until it reconnects": "已断开 · 任务会暂停，直到重新连接",
  "{n} channel": "{n} 个通道",
  "{n} channels": "{n} 个通道",
  "{n} background process": "{n} 个后台进程",
  "{n} background processes": "{n} 个后台进程",
  "No execution records yet": "还没有执行记录",
  "Commands and file operations on this device show up here.":
    "此设备上的命令和文件操作会显示在这里。",
  "To stop a run, open its session. Devices reconnect on their own when they’re back online.":
    "要停止运行，请打开对应的会话。设备恢复在线后会自动重新连接。",

  // How a command ended
  "Timed out": "已超时",
  Interrupted: "已中断",

  // Shares
  "Only me": "仅自己",
  Active: "有效",
  "Anyone with the link": "获得链接的任何人",
  Public: "公开",
  Revoked: "已撤销",
  Expired: "已过期",
  "Taken down": "已下架",

  // Exports
  "Waiting to start": "等待开始",
  "Packing files": "正在打包文件",
  "Uploading package": "正在上传导出包",
  "Finishing up": "即将完成",
  "Exporting…": "正在导出…",

  // Scans
  "The device didn’t respond. Make sure the desktop app is open.":
    "设备没有响应。请确认桌面客户端已打开。",
  "The device is offline.": "设备已离线。",
  "This device’s app is too old to scan projects.": "此设备上的应用版本过旧，无法扫描项目。",
  "The scan failed on the device.": "设备上的扫描失败了。",
  "Scan results expired. Scan again.": "扫描结果已过期，请重新扫描。",
};
