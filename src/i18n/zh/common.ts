/** Times and formats of all screens. */
export const common: Readonly<Record<string, string>> = {
  "{n}d": "{n} 天",
  "{n}h": "{n} 小时",
  "{n}m": "{n} 分钟",
  now: "刚刚",
  Yesterday: "昨天",
};
