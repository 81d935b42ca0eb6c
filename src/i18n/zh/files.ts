/** Picking files, the permissions of the device, and attachments on their way. */
export const files: Readonly<Record<string, string>> = {
  "Photo Library": "照片图库",
  "Take Photo": "拍照",
  Files: "文件",
  "Remove {name}": "移除 {name}",
  "Couldn’t open your photos. Try again.": "无法打开照片，请重试。",
  "Couldn’t open the camera": "无法打开相机",
  "Couldn’t open Files. Try again.": "无法打开文件，请重试。",

  "Camera access is off": "相机权限未开启",
  "Allow camera access in Settings to take photos for the agent.":
    "请在设置中允许使用相机，以便拍照发给 Agent。",
  "Microphone access is off": "麦克风权限未开启",
  "Allow microphone access in Settings to record voice.": "请在设置中允许使用麦克风，以便录音。",
  "Open Settings": "打开设置",
  "Couldn’t open Settings": "无法打开设置",

  "“{name}” is empty": "“{name}”是空文件",
  "“{name}” is over 5 MB": "“{name}”超过 5 MB",
  "“{name}” is over 25 MB": "“{name}”超过 25 MB",
  "Up to {n} attachments per message": "一条消息最多 {n} 个附件",
  "Attachments are over 100 MB in total": "附件合计超过 100 MB",
  "; ": "；",

  "Choose File": "选择文件",
  "“{name}” wasn’t added: {why}": "未添加“{name}”：{why}",
  "{n} items weren’t added: {why}": "有 {n} 项未添加：{why}",
  "This agent doesn’t support images": "当前 Agent 不支持图片",
  "For tasks running on your computer, add files in the desktop app":
    "在你的电脑上运行的任务，请在桌面客户端里添加文件",
  "File attachments aren’t supported yet": "暂不支持文件附件",
  "Images can be up to 5 MB": "图片不能超过 5 MB",
  "Files can be up to 25 MB": "文件不能超过 25 MB",
  "Up to 10 attachments per message": "一条消息最多 10 个附件",
  "Attachments can total up to 100 MB": "附件合计不能超过 100 MB",

  Uploading: "上传中",
  "Uploading {pct}%": "上传中 {pct}%",
  Ready: "已就绪",
  "Failed · tap to retry": "失败 · 点按重试",
  "Retry {name}": "重试 {name}",
  "Upload failed": "上传失败",
  "Upload failed. Check your network and try again": "上传失败，请检查网络后重试",
  "Couldn’t read the file": "无法读取文件",
  "Check your network and try again": "请检查网络后重试",
};
