/** Uploading files from this device into a project. */
export const upload: Readonly<Record<string, string>> = {
  // What can be picked, and what was
  "Upload files": "上传文件",
  "from Files · Google Drive or this phone": "来自「文件」· Google Drive 或这部手机",
  "from Files · iCloud Drive or this iPhone": "来自「文件」· iCloud Drive 或这部 iPhone",
  "Up to 2 GB · skips .env files, keys, certificates and credential folders.":
    "最多 2 GB · 跳过 .env 文件、密钥、证书和凭据文件夹。",
  "Up to 2 GB · respects .gitignore · skips node_modules and .env files.":
    "最多 2 GB · 遵循 .gitignore · 跳过 node_modules 和 .env 文件。",
  "Choose files": "选择文件",
  "Choose from Photos": "从照片中选择",
  "Couldn’t read the size of {name}. Pick it again.": "无法读取“{name}”的大小，请重新选择。",
  "All picked files are skipped for safety (.env, keys, certificates, credential folders).":
    "为安全起见，所选文件已全部跳过（.env、密钥、证书、凭据文件夹）。",
  "No files picked.": "没有选择文件。",
  "The files are over 2 GB. Pick fewer files.": "文件总大小超过 2 GB，请少选一些。",
  "Too many files. Pick fewer files.": "文件太多，请少选一些。",
  "{name} is over 100 MB. Remove it and try again.": "“{name}”超过 100 MB，请去掉它后重试。",

  // The four steps, and how an upload ends
  Uploaded: "已上传",
  "Upload canceled": "上传已取消",
  "Upload canceled. Nothing was imported.": "上传已取消，没有导入任何内容。",
  "Cancel upload": "取消上传",
  "Cancel upload?": "取消上传？",
  "Nothing is imported. You can pick the files again.": "不会导入任何内容。你可以重新选择文件。",
  "Keep uploading": "继续上传",
  "Checking and importing on the cloud computer…": "正在云主机上检查并导入…",
  "“{name}” couldn’t be imported: {why}": "无法导入“{name}”：{why}",
  "It isn’t certain that “{name}” was imported. Check the project.":
    "无法确定“{name}”是否已导入，请到项目中确认。",
  "Start again": "重新开始",
  "To try again, start the upload from the device that has the folder.":
    "要重试，请在存有该文件夹的设备上重新上传。",
  "Set up environment": "设置环境",
  "Largest folders": "最大的文件夹",
  Pack: "打包",
  Upload: "上传",
  Verify: "校验",
  "Import to cloud computer": "导入云主机",
  "counting files…": "正在统计文件…",
  canceled: "已取消",
  stopped: "已中断",
  "stopped at {size}": "在 {size} 处中断",
  "checksums match": "校验一致",
  "over the limit": "超出上限",
  ready: "就绪",
  "Part {i} failed to upload (HTTP {status}). Retry starts over; nothing was imported.":
    "第 {i} 部分上传失败（HTTP {status}）。重试会从头开始；没有导入任何内容。",
  "Couldn’t copy {name}. Check your connection and the free space on this device.":
    "无法复制“{name}”。请检查网络连接和此设备的可用空间。",
  "{name} changed after you picked it. Pick it again.": "“{name}”在选择之后有改动，请重新选择。",
  "The server asked for a different part size. Update the app and try again.":
    "服务器要求的分块大小不同。请更新应用后重试。",
  "The network connection was lost. Retry starts over from packing; nothing was imported.":
    "网络连接已断开。重试会从打包开始；没有导入任何内容。",
  "The folder is over 2 GB. Exclude the largest folders below and try again.":
    "文件夹超过 2 GB。请排除下面最大的文件夹后重试。",
  "The folder has too many files. Exclude the largest folders below and try again.":
    "文件夹中的文件太多。请排除下面最大的文件夹后重试。",
  "A single file is too large. Remove it and try again.": "有单个文件过大，请去掉它后重试。",
  "Skipped {n} sensitive file for safety: {rules}": "为安全起见，已跳过 {n} 个敏感文件：{rules}",
  "Skipped {n} sensitive files for safety: {rules}": "为安全起见，已跳过 {n} 个敏感文件：{rules}",
  ", ": "、",
  ".env files": ".env 文件",
  node_modules: "node_modules",
  "private keys": "私钥",
  certificates: "证书",
  "credential folders": "凭据文件夹",
};
