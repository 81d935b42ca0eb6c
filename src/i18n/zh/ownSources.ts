/** The user's own API keys and subscriptions, and the sign-in that connects one. */
export const ownSources: Readonly<Record<string, string>> = {
  Add: "添加",
  Name: "名称",
  Saved: "已保存",

  "Use an HTTPS Base URL": "请使用 HTTPS 的 Base URL",

  "Enter the Base URL and API key": "请输入 Base URL 和 API 密钥",
  "Check the Base URL and API key": "请检查 Base URL 和 API 密钥",
  "You can add up to 10 API keys": "最多可以添加 10 个 API 密钥",
  "Added {name} · {n} models": "已添加 {name} · {n} 个模型",

  "Connect {name}?": "要连接 {name} 吗？",
  "You sign in on your own cloud computer. The credential stays on that computer and the platform doesn’t keep it. Anthropic and OpenAI each have terms for subscription use; Claude subscriptions are for personal use only.":
    "你将在自己的云主机上登录。凭据只保存在那台主机上，平台不会保留。Anthropic 和 OpenAI 对订阅的使用各有条款；Claude 订阅仅限个人使用。",
  "Agree and continue": "同意并继续",
  Continue: "继续",
  "Paste the address": "粘贴地址",
  "Paste the code": "粘贴代码",
  "Copy the whole address that starts with {address} from the browser’s address bar.":
    "从浏览器地址栏复制以 {address} 开头的完整地址。",
  "Copy the whole address that starts with {address}": "请复制以 {address} 开头的完整地址",
  "Paste the code shown after you authorize.": "粘贴授权后显示的代码。",
  "The sign-in link expired. Try again.": "登录链接已过期，请重试。",
  "Couldn’t check the sign-in status.": "无法查询登录状态。",
  "Couldn’t connect. Try again.": "无法连接，请重试。",
  "Another sign-in is in progress. Finish or cancel it first.":
    "另一个登录正在进行，请先完成或取消。",
  "You can connect up to 10 accounts per provider": "每个提供方最多可以连接 10 个账号",
  "Update the cloud computer to add more accounts": "请先更新云主机，再添加更多账号",
  "Start your cloud computer first": "请先启动你的云主机",

  "Current session": "当前会话",
  Weekly: "每周",
  Left: "剩余",
  "in {h}h {m}m": "{h} 小时 {m} 分钟后",
  "in {m}m": "{m} 分钟后",
};
