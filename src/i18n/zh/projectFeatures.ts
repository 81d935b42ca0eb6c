/** A project's websites and files, its shares and exports, and the search for projects on a device. */
export const projectFeatures: Readonly<Record<string, string>> = {
  // Websites and files
  "No website running": "没有正在运行的网站",
  "Start a dev server in a session of this project, then open it here.":
    "请在此项目的会话中启动开发服务器，然后在这里打开。",
  "Website port {port}": "网站端口 {port}",
  "Open preview": "打开预览",
  "Only the first entries are shown": "仅显示前面的条目",
  "Shares & history": "分享与记录",
  "Previews open in your browser.": "预览会在浏览器中打开。",

  // Exports
  "Export {name}?": "导出 {name}？",
  "Packing…": "正在打包…",
  "Packing failed": "打包失败",
  "Download link expired": "下载链接已过期",
  "Export is ready": "导出已就绪",
  "Download started": "已开始下载",
  "Exports the current project. .env files, secrets and dependency folders are left out.":
    "导出当前项目，不包含 .env 文件、密钥和依赖目录。",
  "Packed {time}": "打包于 {time}",
  "Download ZIP": "下载 ZIP",
  "Confirm export": "确认导出",
  "Pack again": "重新打包",
  "The download link works for 15 minutes; the package is kept for 24 hours.":
    "下载链接 15 分钟内有效；导出包保留 24 小时。",

  // Shares
  "Share scope": "分享范围",
  "Website port": "网站端口",
  "Expires in (1–30 days)": "有效期（1–30 天）",
  "Enter a whole number from 1 to 30.": "请输入 1 到 30 之间的整数。",
  "Start a website in this project to share it.": "请先在此项目中启动网站，然后再分享。",
  "Creating…": "正在创建…",
  "Create link": "创建链接",
  "No shares yet": "还没有分享",
  "Links are shown only when created. Create a new link to copy it again.":
    "链接仅在创建时显示。如需再次复制，请创建新链接。",
  "Link copied": "链接已复制",
  "Copy failed. Try again.": "复制失败，请重试。",
  "{n} day left": "剩余 {n} 天",
  "{n} days left": "剩余 {n} 天",
  Revoke: "撤销",
  "Revoke share?": "撤销分享？",
  "People with the link can’t open it anymore.": "获得链接的人将无法再打开它。",

  // The search for projects
  "Find projects again on an authorized device. Projects already imported aren’t created twice.":
    "在已授权的设备上重新查找项目。已导入的项目不会重复创建。",
  "Scan selected device": "扫描所选设备",
  "Scanning…": "正在扫描…",
  "No device can scan right now": "目前没有可扫描的设备",
  "Open the desktop app on a computer that’s online, then try again.":
    "请在联网的电脑上打开桌面客户端，然后重试。",
  Importing: "正在导入",
  "Importing {n} project": "正在导入 {n} 个项目",
  "Importing {n} projects": "正在导入 {n} 个项目",
  "Import new projects": "导入新项目",
  "Imports run on the device. New projects appear in your project list when they’re ready.":
    "导入在设备上进行。新项目就绪后会出现在项目列表中。",
  "Open projects": "打开项目列表",
  "No projects found": "没有找到项目",
  "No project folders were found on this device.": "在此设备上没有找到项目文件夹。",
};
