/*
 * Holds a fixed list of slash commands with their texts in two languages, and turns it into the
 * contract's form for one language. An entry keeps what is the same in both languages beside an
 * `en` and a `zh` part. A request picks one part, lays it over the shared fields and works out
 * whether the command can be used.
 */
import type { SlashCommand } from "@/core/contract/slashCommand";
import type { Language } from "../language";

/**
 * The fields that depend on the language. Optional ones may be there in one language only:
 * "compact" has an `insert_text` in Chinese and none in English.
 */
type Words = Pick<SlashCommand, "description" | "args_hint" | "insert_text">;
/**
 * `available` is left out because it is worked out from `unavailable_reason`; an entry that states
 * it wouldn't compile.
 */
type Offer = Omit<SlashCommand, keyof Words | "available"> & { en: Words; zh: Words };

const shed = {
  source: "exec_machine",
  source_machine_id: "mch_shed",
  source_machine_name: "Shed",
} as const;

/** One of each source and kind. What has a reason can't be used. The agent answers the others. */
const offers: readonly Offer[] = [
  {
    name: "backup-photos",
    kind: "skill",
    ...shed,
    unavailable_reason: "source_offline",
    en: { description: "Copy new pictures to the disk in the shed" },
    zh: { description: "把新照片拷到工具间的硬盘上" },
  },
  {
    name: "compact",
    kind: "builtin",
    source: "builtin",
    version: "1.4",
    en: { args_hint: "[what to keep]", description: "Shorten the conversation so far" },
    zh: {
      args_hint: "[保留什么]",
      description: "压缩到目前为止的对话",
      insert_text: "/compact 保留要点 ",
    },
  },
  {
    name: "review",
    kind: "skill",
    source: "project",
    en: { args_hint: "[path]", description: "Read the changes of this session with fresh eyes" },
    zh: {
      args_hint: "[路径]",
      description: "重新审视这个会话的改动",
      insert_text: "/review 全部改动 ",
    },
  },
  {
    name: "release-notes",
    kind: "plugin_command",
    source: "cloud",
    version: "2.1.0",
    en: {
      description: "Say what is new since the last release",
      insert_text: "Write the release notes: what is new for our readers?",
    },
    zh: {
      description: "写出上个版本以来的新内容",
      insert_text: "写一份更新说明：对读者来说有什么新内容？",
    },
  },
  {
    name: "seeds:check-prices",
    kind: "mcp_prompt",
    source: "cloud",
    en: { description: "Compare our prices with those of other catalogues" },
    zh: { description: "与其他目录比较价格", insert_text: "/seeds:check-prices 全部种子 " },
  },
  {
    name: "weather",
    kind: "mcp_server",
    source: "cloud",
    en: { description: "Tools for forecasts; the agent uses them by itself" },
    zh: { description: "天气预报工具，Agent 会自行使用" },
  },
  {
    name: "tidy-desktop",
    kind: "skill",
    source: "exec_machine",
    unavailable_reason: "machine_item_not_local_exec",
    en: { description: "Sort the files on the desktop into folders" },
    zh: { description: "把桌面上的文件归入文件夹" },
  },
];

/**
 * The result has neither `en` nor `zh`, since both are taken out before the rest is spread.
 * "backup-photos" has a reason and gets `available: false`; "compact" has none and gets `true`.
 * Each call builds new objects, so the list above stays as it is.
 */
export const offeredCommands = (lang: Language): SlashCommand[] =>
  offers.map(({ en, zh, ...offer }) => ({
    ...offer,
    ...(lang === "zh" ? zh : en),
    available: offer.unavailable_reason === undefined,
  }));
