/** The user's own API keys and subscriptions, and the sign-in that connects one. */
export const ownSources: Readonly<Record<string, string>> = {
  "Add API key": "添加 API 密钥",
  "Edit {name}": "编辑 {name}",
  "This key was removed.": "这个密钥已被移除。",
  Add: "添加",
  Selected: "已选择",
  Name: "名称",

  Provider: "提供方",
  "Choose a provider": "选择提供方",
  "Search providers": "搜索提供方",
  Gateways: "网关",
  "Model providers": "模型提供方",
  Custom: "自定义",
  "Your own Base URL": "使用你自己的 Base URL",
  "My provider": "我的提供方",
  Connection: "连接",
  Interface: "接口",
  "OpenAI compatible": "兼容 OpenAI",
  "Anthropic compatible": "兼容 Anthropic",
  "Radiza Duze needs an Anthropic-compatible endpoint; Codex needs OpenAI-compatible.":
    "Radiza Duze 需要兼容 Anthropic 的接口，Codex 需要兼容 OpenAI 的接口。",
  "Use an HTTPS Base URL": "请使用 HTTPS 的 Base URL",
  "Cloud computers can’t reach private addresses, so this key only works for projects on your own devices.":
    "云主机无法访问私有地址，因此这个密钥只能用于你自己设备上的项目。",

  "Paste your API key": "粘贴你的 API 密钥",
  Paste: "粘贴",
  "Couldn’t read the clipboard": "无法读取剪贴板",
  "Hide key": "隐藏密钥",
  "Show key": "显示密钥",
  "Saved as {masked}. Leave empty to keep it.": "已保存为 {masked}，留空则保持不变。",
  "Paste a key and its models load automatically.": "粘贴密钥后会自动加载模型。",

  "Choose a provider and add a key to get popular models": "选择提供方并添加密钥，即可获取热门模型",
  "Add the key to get popular models": "添加密钥，即可获取热门模型",
  "Popular · fetching…": "热门 · 正在获取…",
  "Couldn’t load models. Check the Base URL and API key.":
    "无法加载模型，请检查 Base URL 和 API 密钥。",
  "Selected models show up in the model picker. Swipe left to remove.":
    "选中的模型会出现在模型选择器中。向左滑动可移除。",
  "No models yet — tap + to add": "还没有模型，点按 + 添加",
  "Search {n} models or add by name": "搜索 {n} 个模型，或按名称添加",
  "Add “{name}”": "添加“{name}”",
  "Select all": "全选",
  "Deselect all": "取消全选",
  "Popular picks follow how often each model is used on {brand}. Selected models show up in the model picker.":
    "热门推荐依据各模型在 {brand} 上的使用频率。选中的模型会出现在模型选择器中。",
  "Chosen after the key is added": "添加密钥后选择",

  "Enter the Base URL and API key": "请输入 Base URL 和 API 密钥",
  "Check the Base URL and API key": "请检查 Base URL 和 API 密钥",
  "You can add up to 10 API keys": "最多可以添加 10 个 API 密钥",
  "Added {name} · {n} models": "已添加 {name} · {n} 个模型",
  "Delete key": "删除密钥",
  "Delete {name}?": "要删除 {name} 吗？",
  "Sessions that use this key will need another model source.":
    "使用这个密钥的会话需要改用其他模型来源。",
  "Deleted {name}": "已删除 {name}",

  "Add subscription": "添加订阅",
  "No subscriptions can be connected right now.": "目前没有可以连接的订阅。",
  "Codex runs on this plan": "Codex 使用这个套餐运行",
  "Only Radiza Duze runs on this plan": "只有 Radiza Duze 能使用这个套餐运行",
  "Radiza Duze only": "仅限 Radiza Duze",
  "Shown in the model list to tell accounts from the same provider apart.":
    "显示在模型列表中，用来区分同一提供方的账号。",
  "Continue with {name}": "使用 {name} 继续",
  "Waiting for the browser…": "正在等待浏览器…",
  "Enter this code in the browser": "在浏览器中输入这个代码",
  "Connected {name}": "已连接 {name}",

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

  "This account was disconnected.": "这个账号已断开连接。",
  Reconnect: "重新连接",
  "Waiting…": "等待中…",
  "Reconnected · {name}": "已重新连接 · {name}",
  "Couldn’t read this account from the cloud computer. It may not be usable.":
    "无法从云主机读取这个账号，它可能无法使用。",
  Disconnecting: "正在断开连接",
  "Finishes the next time the cloud computer runs.": "会在云主机下次运行时完成。",
  "Plan tier": "套餐等级",
  Detected: "自动识别",
  "Works with": "可用于",
  "Picked automatically": "自动选择",
  "Default account": "默认账号",
  "New {provider} sessions start on the default account.": "新的 {provider} 会话会使用默认账号。",
  "Existing sessions keep their source. New turns need another account or a reconnect.":
    "现有会话保留其来源。新的对话轮次需要改用其他账号，或重新连接。",

  "Current session": "当前会话",
  Weekly: "每周",
  Left: "剩余",
  "{n}% left": "剩余 {n}%",
  "{n}% used": "已用 {n}%",
  "Resets {time}": "{time}重置",
  "in {h}h {m}m": "{h} 小时 {m} 分钟后",
  "in {m}m": "{m} 分钟后",
};
