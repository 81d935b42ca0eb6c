/** Start-up. */
export const start: Readonly<Record<string, string>> = {
  "Connected to {site}": "已连接到 {site}",
  "Connecting…": "正在连接…",
  "Try again": "重试",
};
