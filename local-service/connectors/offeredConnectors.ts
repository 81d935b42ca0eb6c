/*
 * Holds the fixed catalogue of outside services, together with the tools the agent gets in each.
 * Small builders make the tools and the plain app entries, the entries are gathered in one
 * read-only list, and a lookup finds one by its provider id. Entries share tool objects, and some
 * share whole tool lists, so changing one in place would show in each entry that uses it.
 */
import type { ConnectorEntry, ConnectorTool } from "@/core/contract/connector";

/** An outside service that can be connected, and what the agent may then do there. */
export type OfferedConnector = Required<Omit<ConnectorEntry, "logo_key">> & {
  tools: readonly OfferedTool[];
  /** Offered, but nobody can connect it yet. */
  closed?: true;
};

type OfferedTool = Required<Pick<ConnectorTool, "id" | "label" | "description">>;

/**
 * All five parameters are strings, so the compiler can't catch a swap: the label comes in English,
 * then Chinese, and the description follows in the same order.
 */
const tool = (id: string, en: string, zh: string, about: string, aboutZh: string): OfferedTool => ({
  id,
  label: { en, zh },
  description: { en: about, zh: aboutZh },
});

const SEARCH = tool(
  "search",
  "Search and read",
  "搜索和读取",
  "Finds what you can see there",
  "查找你在其中能看到的内容",
);
const WRITE = tool(
  "write",
  "Create and change",
  "创建和修改",
  "Adds and edits entries in your name",
  "以你的名义新增和编辑内容",
);

/**
 * Each entry made here has a new list, but the same two tool objects in it.
 */
const app = (provider: string, name: string, en: string, zh: string): OfferedConnector => ({
  provider,
  name,
  group: "app",
  summary: { en, zh },
  tools: [SEARCH, WRITE],
});

/**
 * The order matters, because GitLab takes the first four by position: read_code, push,
 * pull_requests and issues. A tool put in among them would drop issues from GitLab, and one added
 * at the end reaches GitHub only.
 */
const CODE_TOOLS = [
  tool(
    "read_code",
    "Read repositories",
    "读取仓库",
    "Code, branches and history",
    "代码、分支和历史",
  ),
  tool(
    "push",
    "Push branches",
    "推送分支",
    "Never to a protected branch",
    "不会推送到受保护的分支",
  ),
  tool("pull_requests", "Open pull requests", "创建 PR", "Opens and updates them", "创建并更新 PR"),
  tool(
    "issues",
    "Manage issues",
    "管理 Issue",
    "Opens, answers and closes them",
    "创建、回复和关闭",
  ),
  tool(
    "delete_branch",
    "Delete branches",
    "删除分支",
    "Only those that were merged",
    "仅限已合并的分支",
  ),
  tool("actions", "Run workflows", "运行工作流", "Starts and repeats checks", "启动和重跑检查"),
];

/** Tools that read a mailbox: without the permission to read they aren't granted. */
export const MAIL_READING: readonly string[] = ["search_mail", "read_mail"];

/**
 * The ids of the two reading tools are repeated as text in MAIL_READING, so a renamed id has to
 * change there too.
 */
const MAIL_TOOLS = [
  tool(
    "search_mail",
    "Search mail",
    "搜索邮件",
    "By sender, subject and text",
    "按发件人、主题和正文",
  ),
  tool("read_mail", "Read mail", "阅读邮件", "Messages and attachments", "邮件和附件"),
  tool("draft_mail", "Write drafts", "撰写草稿", "Saved in your mailbox", "保存在你的邮箱中"),
  tool("send_mail", "Send mail", "发送邮件", "Asks you before each one", "每封发送前都会询问你"),
];

/**
 * Each provider id must be unique, since the lookup below stops at the first match.
 */
export const offeredConnectors: readonly OfferedConnector[] = [
  {
    provider: "github",
    name: "GitHub",
    group: "code",
    summary: {
      en: "Repo access, pushing branches and opening PRs",
      zh: "仓库访问、推送分支和创建 PR",
    },
    tools: CODE_TOOLS,
  },
  {
    provider: "gitlab",
    name: "GitLab",
    group: "code",
    summary: { en: "Projects, branches and merge requests", zh: "项目、分支和合并请求" },
    tools: CODE_TOOLS.slice(0, 4),
  },
  {
    provider: "gmail",
    name: "Gmail",
    group: "mail",
    summary: { en: "Read and send email", zh: "读取和发送邮件" },
    tools: MAIL_TOOLS,
  },
  {
    provider: "outlook",
    name: "Outlook",
    group: "mail",
    summary: { en: "Read and send email", zh: "读取和发送邮件" },
    tools: MAIL_TOOLS,
  },
  app("notion", "Notion", "Pages and databases", "页面和数据库"),
  app("google-calendar", "Google Calendar", "Events and free time", "日程和空闲时间"),
  app("linear", "Linear", "Issues and projects", "Issue 和项目"),
  app("slack", "Slack", "Channels and messages", "频道和消息"),
  { ...app("figma", "Figma", "Files and comments", "文件和评论"), closed: true },
  // No mark exists for this one.
  app("seed-exchange", "Seed Exchange", "Offers and requests nearby", "附近的交换信息"),
];

/**
 * Compares exactly, so "github" is found and "GitHub" is not. Closed entries are found as well: a
 * caller that cares has to look at closed itself.
 */
export const offeredConnector = (provider: string): OfferedConnector | undefined =>
  offeredConnectors.find((each) => each.provider === provider);
