import type { brandIcons } from "./brandIcons";
import type { IconName } from "./iconSets";
import type { providerIcons } from "./providerIcons";

/** Vendors and families of models. */
export const VENDOR_MARKS = {
  anthropic: "pv-anthropic",
  claude: "pv-anthropic",
  openai: "pv-openai",
  gpt: "pv-openai",
  google: "pv-gemini",
  gemini: "pv-gemini",
  deepseek: "pv-deepseek",
  xai: "pv-xai",
  grok: "pv-xai",
  moonshot: "pv-kimi",
  "moonshot-ai": "pv-kimi",
  kimi: "pv-kimi",
  zai: "pv-zhipu",
  "z-ai": "pv-zhipu",
  zhipu: "pv-zhipu",
  glm: "pv-zhipu",
  qwen: "pv-qwen",
  alibaba: "pv-qwen",
  minimax: "pv-minimax",
  mistral: "pv-mistral",
  bytedance: "pv-doubao",
  doubao: "pv-doubao",
  openrouter: "pv-openrouter",
  corvane: "pv-corvane",
} as const satisfies Record<string, keyof typeof providerIcons>;

/** Services that a user connects. */
export const CONNECTOR_MARKS = {
  atlassian: "cn-atlassian",
  firebase: "cn-firebase",
  gitlab: "cn-gitlab",
  netlify: "cn-netlify",
  railway: "cn-railway",
  stripe: "cn-stripe",
  vercel: "cn-vercel",
  cloudflare: "cn-cloudflare",
  figma: "cn-figma",
  supabase: "cn-supabase",
  gmail: "cn-gmail",
  slack: "cn-slack",
  notion: "cn-notion",
  linear: "cn-linear",
  sentry: "cn-sentry",
  "google-calendar": "cn-google-calendar",
  "google-drive": "cn-google-drive",
  outlook: "cn-outlook",
  "outlook-calendar": "cn-outlook-calendar",
  onedrive: "cn-onedrive",
  github: "github",
} as const satisfies Record<string, keyof typeof brandIcons | "github">;

/** Agent harnesses, as the service and the import list name them. */
export const HARNESS_MARKS = {
  claude_code: "hn-claude",
  "claude-code": "hn-claude",
  claude: "hn-claude",
  "radiza-duze": "hn-claude",
  codex: "hn-codex",
  "codex-cli": "hn-codex",
  codex_cli: "hn-codex",
  pi: "hn-pi",
  opencode: "hn-opencode",
  gemini: "hn-gemini",
  "gemini-cli": "hn-gemini",
  gemini_cli: "hn-gemini",
  cursor: "hn-cursor",
  "cursor-agent": "hn-cursor",
  cursor_agent: "hn-cursor",
  "cursor-cli": "hn-cursor",
  hermes: "hn-hermes",
  "hermes-agent": "hn-hermes",
  hermes_agent: "hn-hermes",
  deepseek: "hn-deepseek",
  "deepseek-tui": "hn-deepseek",
  deepseek_dsh: "hn-deepseek",
} as const satisfies Record<string, keyof typeof brandIcons>;

const find = <Mark extends IconName>(marks: Readonly<Record<string, Mark>>, name: string) =>
  Object.hasOwn(marks, name) ? marks[name] : undefined;

/** Display names come with spaces; the tables have hyphens. */
const hyphenated = (name: string | undefined) =>
  (name ?? "").trim().toLowerCase().replace(/\s+/g, "-");

/** The mark of a model's vendor or family. */
export const vendorMark = (name?: string) => find(VENDOR_MARKS, (name ?? "").toLowerCase());

/** The mark of a connected service by its logo key, id or display name. */
export const connectorMark = (name?: string) => find(CONNECTOR_MARKS, hyphenated(name));

/** The mark of a harness by its id, import source or display name. */
export const harnessMark = (name?: string) => find(HARNESS_MARKS, hyphenated(name));
