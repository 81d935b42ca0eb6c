/** Cloud computer, schedules, sync, imports, connectors and the assistant. */
export const workspace: Readonly<Record<string, string>> = {
  // The list of connectors
  Code: "代码",
  Mail: "邮件",
  Apps: "应用",
  "Your agent always shows an email and waits for your OK before sending it.":
    "Agent 发送邮件前总会先给你看，等你确认后才发送。",
  "Account authorization is separate from plugins. New tasks use the connected account.":
    "账号授权与插件相互独立。新任务会使用已连接的账号。",
  Connect: "连接",
  "Connected · {account}": "已连接 · {account}",
  "Not connected": "未连接",
  "Not completed": "未完成",
  "Waiting for browser…": "等待浏览器…",
  "Reconnect needed": "需要重新连接",
  "Connected {name}": "已连接 {name}",
  "Connected {name} · {account}": "已连接 {name} · {account}",

  // Connecting an account
  "Connect {name}": "连接 {name}",
  "Connect Gmail": "连接 Gmail",
  "Let your agent draft and send email for you. Every email waits for your OK before it’s sent.":
    "让 Agent 替你起草和发送邮件。每封邮件都等你确认后才发送。",
  "Waiting for sign-in": "等待登录",
  "Finish signing in to Google in your browser, then come back here.":
    "请在浏览器中完成 Google 登录，然后回到这里。",
  "Finish signing in in your browser, then come back here.": "请在浏览器中完成登录，然后回到这里。",
  "Try again": "重试",
  Access: "访问权限",
  "Either way, your agent asks in the chat before sending anything.":
    "无论选择哪种，Agent 发送前都会在对话中征得你的同意。",
  "Read & send": "读取和发送",
  "Search and read mail, draft and send": "搜索和阅读邮件，起草并发送",
  "Send only": "仅发送",
  "Send only · limited": "仅发送 · 受限",
  "Send mail you approve; can’t read your inbox": "只发送你确认过的邮件，无法读取收件箱",

  // Why an attempt ended
  "Authorization not completed": "授权未完成",
  "You cancelled on the authorization page.": "你在授权页面取消了。",
  "The service declined this authorization.": "对方服务拒绝了这次授权。",
  "The authorization page didn’t return a code.": "授权页面没有返回授权码。",
  "The authorization code is invalid or expired.": "授权码无效或已过期。",
  "The service didn’t grant lasting access. Allow all permissions on the authorization page.":
    "对方服务没有授予长期访问权限。请在授权页面允许全部权限。",
  "Another account is already connected. Disconnect it first to switch accounts.":
    "已连接另一个账号。要切换账号，请先断开它。",
  "The service is unavailable right now. Try again later.": "对方服务暂时不可用，请稍后再试。",
  "This account isn’t allowed to complete authorization.": "这个账号无权完成授权。",
  "This connection isn’t available yet.": "这个连接暂未开放。",
  "The authorization page expired.": "授权页面已过期。",
  "The authorization token is invalid or expired (finish within 5 minutes, with the account that started connecting).":
    "授权凭证无效或已过期（请在 5 分钟内，用发起连接的账号完成）。",
  "Something went wrong finishing the connection (network or service error). This authorization wasn’t saved.":
    "完成连接时出错（网络或服务异常），这次授权没有保存。",
  "The browser was closed before Google finished. Nothing was connected.":
    "Google 授权完成前浏览器已关闭，没有连接任何账号。",
  "Authorization wasn’t completed. You can connect again.": "授权没有完成，可以重新连接。",

  // A connected account
  "Connector unavailable": "连接器不可用",
  "Manage repositories, issues and pull requests": "管理仓库、Issue 和 PR",
  "Read-only or read and write access to Gmail.": "对 Gmail 的只读或读写访问权限。",
  "Send-only access. Inbox reading is not granted.": "仅有发送权限，未授权读取收件箱。",
  "Reconnect to restore permissions.": "重新连接即可恢复权限。",
  "Reading not granted": "未授权读取",
  "Your agent can’t read mail. Reconnect and allow reading to use Read & send.":
    "Agent 无法读取邮件。重新连接并允许读取，即可使用「读取和发送」。",
  Reconnect: "重新连接",
  Accounts: "账号",
  Tools: "工具",
  "{on} of {total} tools on": "已开启 {on}/{total} 个工具",
  "Turning a tool off doesn’t revoke the account.": "关闭工具不会撤销账号授权。",
  "Loading granted access…": "正在加载已授予的权限…",
  "Couldn’t load tools": "无法加载工具",
  "This connection hasn’t returned any tools yet.": "这个连接还没有返回任何工具。",
  "Not granted": "未授权",
  "Org policy": "组织策略",
  "Saving…": "正在保存…",
  "Couldn’t save. Your previous choice is kept — try again.":
    "无法保存，已保留之前的选择，请重试。",
  "Permissions changed on another device and were refreshed. Try again.":
    "权限已在其他设备上更改，现已刷新。请重试。",
  "This connection needs to be authorized again. Reconnect to make changes.":
    "这个连接需要重新授权。重新连接后才能更改。",
  "Connection lost.": "连接已断开。",
  "This permission can’t be changed.": "这项权限无法更改。",
  "Disconnect Gmail?": "断开 Gmail？",
  "Your agent won’t be able to send or read mail until you connect again.":
    "重新连接之前，Agent 将无法发送或读取邮件。",
  "Disconnect account?": "断开这个账号？",
  "New tasks will no longer have access to this account.": "新任务将无法再访问这个账号。",
  "Sending email still asks in the conversation.": "发送邮件前仍会在对话中询问你。",

  // The plugin library
  "No plugins yet": "还没有插件",
  "No skills yet": "还没有 Skills",
  MCP: "MCP",
  "No MCP servers yet": "还没有 MCP 服务器",
  "Added by you": "由你添加",
  On: "开启",
  Off: "关闭",
  "Turned off by the platform": "平台已停用",
  "Turned-on items are available in new sessions on the cloud computer. To add, turn on or remove items, use {brand} on your computer.":
    "已开启的项目可在云主机的新会话中使用。要添加、开启或移除，请在电脑上使用 {brand}。",
  "Cloud shared capabilities": "云端共享能力",
  "Search by name": "按名称搜索",
  "No matching items": "没有匹配的项目",

  // The cloud computer
  "On this computer": "此云主机上",
  "Needs you": "需要你处理",
  Details: "详情",
  Region: "区域",
  "Egress IP": "出口 IP",
  Storage: "存储空间",
  Ends: "到期日",
  "Plus plan": "Plus 套餐",
  Watch: "观看",
  "Take over": "接管",
  "Full screen": "全屏",
  "taken over elsewhere": "已被其他设备接管",
  "agent operating": "Agent 操作中",
  idle: "空闲",
  "Take over from the other device?": "要从另一台设备接管吗？",
  "The other device drops to view only.": "另一台设备将只能观看。",
  "Take over the cloud computer?": "要接管云主机吗？",
  "1 running task keeps going while you control the computer: {list}.":
    "你接管期间，1 个运行中的任务会继续进行：{list}。",
  "{n} running tasks keep going while you control the computer: {list}.":
    "你接管期间，{n} 个运行中的任务会继续进行：{list}。",

  // What lies over its screen
  "Connecting…": "正在连接…",
  "Opening the live view": "正在打开实时画面",
  "Reconnecting…": "正在重新连接…",
  "Showing the last frame": "显示的是最后一帧画面",
  "The agent keeps working.": "Agent 仍在继续工作。",
  "Still trying for over 30 seconds. The agent keeps working.":
    "已尝试超过 30 秒。Agent 仍在继续工作。",
  "Live view limit reached": "实时画面已达上限",
  "Too many open views or too much traffic. Close one, then retry.":
    "打开的画面过多，或流量过大。请关闭一个后重试。",
  "Preparing the computer…": "正在准备云主机…",
  "Usually under a minute": "通常不到一分钟",
  "Taking longer than usual": "比平时久一些",
  "The computer is still starting up.": "云主机仍在启动。",
  "Live view needs an update": "实时画面需要更新",
  "This computer’s version doesn’t support it yet. It updates at the next maintenance.":
    "这台云主机的版本暂不支持，将在下次维护时更新。",
  "The cloud computer is stopped": "云主机已停止",
  "The screen shows up here once it’s running again.": "重新运行后，画面会显示在这里。",
  "Start it from Plus to see the screen.": "在 Plus 页面启动后即可看到画面。",
  "No cloud computer yet": "还没有云主机",
  "The screen shows up here once you have a cloud computer.": "有了云主机后，画面会显示在这里。",

  // Watching and controlling it live
  "You’re in control": "你正在操作",
  "Taken over on another device": "已在另一台设备上接管",
  "view only": "仅观看",
  "Agent operating": "Agent 操作中",
  Idle: "空闲",
  "Hand back": "交还",
  "Handed back": "已交还",
  "Couldn’t take over. Try again.": "接管失败，请重试。",
  "Tap to click · use the keyboard button to type": "轻点即点击 · 用键盘按钮输入文字",
  "Someone else is in control · you can watch": "其他人正在操作 · 你可以观看",
  "Watching · view only": "查看画面中 · 无控制权限",
  Keyboard: "键盘",
  "Working on": "正在处理",
  "Taking over gives you the mouse and keyboard. The agent keeps running until you hand back.":
    "接管后由你使用鼠标和键盘。在你交还之前，Agent 会继续运行。",
  "The agent keeps working while the live view reconnects.":
    "实时画面重新连接期间，Agent 会继续工作。",

  // The assistant
  "How can I help?": "有什么可以帮你？",
  "Ask the assistant": "向助理提问",
  "Ask about your account or computer…": "问问账号或云主机的事…",
  "Back to chat": "返回对话",
  History: "历史记录",
  "No earlier chats": "没有更早的对话",
  "Questions you ask the assistant are kept here.": "你向助理提的问题会保存在这里。",
  "This is an earlier chat. New questions go to your current chat.":
    "这是更早的对话。新问题会发到当前对话。",
  "Back to current chat": "返回当前对话",
  "Confirm before I change this": "修改前请确认",
  "Applies to your account · all projects": "对你的账号和所有项目生效",
  Apply: "应用",
  "Changed · Settings → Models & keys": "已修改 · 设置 → 模型与密钥",
  "Canceled · nothing changed": "已取消 · 没有任何修改",
  "Settings changed elsewhere. Check them and try again.": "设置已在别处修改，请核对后重试。",
  "Open this on the web or desktop app": "请在网页版或桌面客户端中打开",
  "Not available on mobile yet": "手机上暂不支持",
  "New chat": "新对话",
  "Default model": "默认模型",
  "Fall back to platform quota when a key fails": "密钥失效时改用平台额度",
  "Not set": "未设置",
  "The assistant isn’t available for this account.": "这个账号不能使用助理。",
  "The assistant runs on your cloud computer, which isn’t running right now.":
    "助理在你的云主机上运行，而云主机现在没有运行。",
  "No model is available for the assistant. Add a key or connect a subscription.":
    "助理没有可用的模型。请添加密钥或连接订阅。",
  "Model quota has run out. The assistant is back when it renews.":
    "模型额度已用完，续期后助理就会恢复。",
  "Your cloud computer needs an update before the assistant can run.":
    "云主机需要更新后才能运行助理。",
  "The assistant isn’t available right now.": "助理暂时不可用。",
  "Why did a schedule pause?": "定时任务为什么暂停了？",
  "How is my Plus plan doing?": "我的 Plus 套餐怎么样了？",
  "Restart the cloud computer": "重启云主机",
  "Move on when Plus quota runs out": "Plus 额度用完后自动换用其他来源",
};
