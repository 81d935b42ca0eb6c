/** The settings pages. */
export const settings: Readonly<Record<string, string>> = {
  Settings: "设置",
  Account: "账户",
  "Your account": "你的账号",
  Language: "语言",
  Appearance: "外观",
  "Display mode": "显示模式",
  Light: "浅色",
  Dark: "深色",
  System: "跟随系统",
  "Sign out": "退出登录",
};
