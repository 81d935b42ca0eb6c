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
};
