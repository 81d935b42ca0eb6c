/** Uploading files from this device into a project. */
export const upload: Readonly<Record<string, string>> = {
  // What was picked
  "Couldn’t read the size of {name}. Pick it again.": "无法读取“{name}”的大小，请重新选择。",
  "All picked files are skipped for safety (.env, keys, certificates, credential folders).":
    "为安全起见，所选文件已全部跳过（.env、密钥、证书、凭据文件夹）。",
  "No files picked.": "没有选择文件。",
  "The files are over 2 GB. Pick fewer files.": "文件总大小超过 2 GB，请少选一些。",
  "Too many files. Pick fewer files.": "文件太多，请少选一些。",
  "{name} is over 100 MB. Remove it and try again.": "“{name}”超过 100 MB，请去掉它后重试。",

  // The four steps, and how an upload ends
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
  "Skipped {n} sensitive files for safety: {rules}": "为安全起见，已跳过 {n} 个敏感文件：{rules}",
  ", ": "、",
  ".env files": ".env 文件",
  node_modules: "node_modules",
  "private keys": "私钥",
  certificates: "证书",
  "credential folders": "凭据文件夹",
};
