/*
 * Turns a question into the script that the agent plays as the assistant's reply. The odd scripts
 * are tried first, then the topics in the order of their table, and the tour answers whatever
 * matches neither. Some topics have a fixed answer, while others read the user's schedules, plan,
 * settings or projects at the moment of the question. Answers hold both languages, and the
 * language of the question is handed to answering along with them.
 */
import { endsWithPeriod } from "@/core/contract/billing";
import type { Account } from "../accounts/accounts";
import { say } from "../agent/steps";
import type { TurnScript } from "../agent/turnScript";
import { writtenIn } from "../language";
import type { LocalService } from "../localService";
import { type Answer, answering, block, change, page } from "./answer";

/** What the assistant says when a question holds certain words, as the account stands then. */
type Topic = { words: RegExp; answer: (service: LocalService, account: Account) => Answer };

const MODELS_PAGE = page("/settings/models", "Open Models & keys", "打开模型与密钥");
const SCHEDULES_PAGE = page("/schedules", "Open Schedules", "打开定时任务");

/**
 * An offer that changes nothing by itself. Its setting is the one that the topic on running out
 * reads, so the offer is no longer made once the setting is on.
 */
const FALLBACK = change(
  { byok_fallback_to_platform: true },
  "Use platform quota when one of your keys fails",
  "你的密钥失效时改用平台额度",
);

/**
 * Model and effort belong to one change, so accepting the offer sets both. Two topics share it.
 */
const STRONGER = change(
  { default_model: "claude-opus-5", reasoning_effort: "high" },
  "Start new sessions with Opus 5 and high effort",
  "新会话默认使用 Opus 5 和高推理强度",
);

/**
 * The const assertion keeps the kind as a literal type; without it the type would widen to string.
 */
const SUPPORT = {
  kind: "contact_support",
  title: { en: "Write to support", zh: "联系客服" },
} as const;

const REPAIR = {
  kind: "handoff_repair",
  title: { en: "Have it restarted and checked", zh: "重启并检查云主机" },
  payload: { target: "cloud_computer" },
} as const;

const TOPICS: readonly Topic[] = [
  {
    words: /schedule.*paus|paus.*schedule|定时任务.*暂停/i,
    answer({ schedules }, { user_id }) {
      // A schedule counts as paused by failures when it is off and its count of failures in a row
      // is above 0. One that is off with no count, or a count of 0, is passed over. If several
      // qualify, the answer names just the first.
      const paused = schedules
        .of(user_id)
        .all.find(({ enabled, consecutive_failures = 0 }) => !enabled && consecutive_failures > 0);
      if (!paused) {
        return {
          en: "None of your schedules was paused because of failures.",
          zh: "没有定时任务因为失败而暂停。",
          actions: [SCHEDULES_PAGE],
        };
      }
      const { name, consecutive_failures: times } = paused;
      return {
        en: `**${name}** failed ${times} times in a row, so it was paused. Look at its last run, then switch it on again.`,
        zh: `**${name}**连续失败了 ${times} 次，所以被暂停了。看看最近一次运行的情况，再重新开启。`,
        actions: [SCHEDULES_PAGE],
      };
    },
  },
  {
    words: /plus plan|套餐/i,
    answer({ plan }, { user_id }) {
      const { detail, state } = plan.of(user_id);
      const actions = [page("/plus", "Open Plus", "打开 Plus")];
      // Answered before the dates are read, since a plan in this state is not described as active.
      if (state === "pending") {
        return {
          en: "You have Plus, but its cloud computer isn’t there yet.",
          zh: "你已开通 Plus，但云主机还没有准备好。",
          actions,
        };
      }
      // Keeps the date of an ISO timestamp and drops the time: "2030-05-01T08:00:00Z" becomes
      // "2030-05-01".
      const until = detail.plus?.current_period_end?.slice(0, 10) ?? "";
      const ends = endsWithPeriod(detail);
      // The sentence on quota is not looked up here. It rests on Assistant.ask, which turns a
      // question away while the plan is unpaid or used up.
      return {
        en: `Your Plus plan is active and ${ends ? "ends" : "renews"} on **${until}**. There is model quota left for this period.`,
        zh: `你的 Plus 套餐正常，将于 **${until}** ${ends ? "到期" : "续期"}。本周期还有模型额度。`,
        actions,
      };
    },
  },
  {
    words: /restart|重启/i,
    // The answer is the same whatever state the computer is in. The page for looking at it comes
    // before the offer to restart it.
    answer: () => ({
      en: "I can’t restart it from here. If it only seems slow, look at its screen first: what runs on it would be lost.",
      zh: "我不能在这里重启它。如果只是有点慢，先看看它的画面：重启会丢掉正在运行的东西。",
      actions: [page("/computer", "Look at the cloud computer", "查看云主机"), REPAIR],
    }),
  },
  {
    words: /runs out|用完/i,
    answer({ configuration }, { user_id }) {
      // A user without a record counts as having the setting off, and so gets the offer.
      if (configuration.of(user_id).record?.byok_fallback_to_platform) {
        return {
          en: "Falling back is on already. The order of your sources is under Models & keys.",
          zh: "自动换用已经开启。来源的顺序在「模型与密钥」里。",
          actions: [MODELS_PAGE],
        };
      }
      return {
        en: "What comes after Plus is up to the order of your sources, under Models & keys. I can switch on the way back: platform quota steps in when one of your own keys fails.",
        zh: "Plus 之后用什么，取决于「模型与密钥」里来源的顺序。我可以开启反过来的保障：你自己的密钥失效时，改用平台额度。",
        actions: [FALLBACK, MODELS_PAGE],
      };
    },
  },
  {
    words: /stronger|think harder|更强|多想想/i,
    // The offer is only shown with the answer; this topic doesn't read whether the account already
    // uses that model.
    answer: () => ({
      en: "Opus 5 thinks longer and uses more of your quota. The change is for sessions that you start from now on.",
      zh: "Opus 5 想得更久，也更费额度。这项修改对以后新建的会话生效。",
      actions: [STRONGER],
    }),
  },
  {
    words: /import|导入/i,
    answer: () => ({
      en: "Export the session on your computer as a `.cshare` file, then pick that file on the import page.",
      zh: "先在电脑上把会话导出为 `.cshare` 文件，然后在导入页面选择它。",
      actions: [page("/settings/imports", "Import a session", "导入会话")],
    }),
  },
  {
    words: /dark|display|深色|显示/i,
    answer: () => ({
      en: "The app follows your phone, or stays light or dark as you like.",
      zh: "应用可以跟随手机，也可以一直保持浅色或深色。",
      actions: [page("/settings/appearance", "Choose the display mode", "选择显示模式")],
    }),
  },
  {
    words: /notif|通知/i,
    answer: () => ({
      en: "You choose what the app alerts you of, and whether that also comes as a push.",
      zh: "你可以选择哪些事要提醒，以及是否推送。",
      actions: [page("/settings/notifications", "Open notification settings", "打开通知设置")],
    }),
  },
  {
    words: /project|项目/i,
    answer({ projects }, { user_id }) {
      // Deleted projects and the assistant's own one are passed over. The answer calls the first
      // that remains the latest, so it relies on the order in which ownedBy gives them.
      const project = projects
        .ownedBy(user_id)
        .find(({ state, purpose }) => state !== "deleted" && purpose !== "assistant");
      // An answer may come without actions, and here there is no project to open.
      if (!project) return { en: "You have no project yet.", zh: "你还没有项目。" };
      const { project_id, name = "" } = project;
      return {
        en: `You worked on **${name}** last.`,
        zh: `你最近在做 **${name}**。`,
        actions: [page(`/projects/${project_id}`, `Open ${name}`, `打开 ${name}`)],
      };
    },
  },
  {
    words: /invoice|发票/i,
    answer: () => ({
      en: "Invoices are kept with your billing details.",
      zh: "发票和付款信息放在一起。",
      actions: [page("/settings/invoices", "Open invoices", "打开发票"), SUPPORT],
    }),
  },
  {
    words: /everything|全部/i,
    // Shows one action of each kind used in this table: a page, a change of settings, a repair and
    // a message to support. Being last, it loses to any topic above: "everything about my
    // invoices" gets the answer on invoices.
    answer: () => ({
      en: "This is all that an answer can offer you. Nothing happens until you press it.",
      zh: "回答里能出现的操作都在这里。你不点，就什么也不会发生。",
      actions: [page("/projects", "Open your projects", "打开项目"), STRONGER, REPAIR, SUPPORT],
    }),
  },
];

/**
 * Nothing ties this list to the topics, so a new topic has to be added to both texts by hand. The
 * phrase quoted at the end of each text matches the last topic.
 */
const TOUR: Answer = {
  en: "I’m the stand-in assistant of the **local service**, and I know a few things about this account:\n\n– why a schedule paused\n– how your Plus plan is doing\n– restarting the cloud computer\n– what happens when quota runs out\n– a stronger model\n– importing a session\n– dark mode, notifications, projects and invoices\n\n“Show me everything” shows all that an answer can offer.",
  zh: "我是**本地服务**里的演示助理，对这个账号略知一二：\n\n– 定时任务为什么暂停\n– Plus 套餐怎么样\n– 重启云主机\n– 额度用完后怎么办\n– 换更强的模型\n– 导入会话\n– 深色模式、通知、项目和发票\n\n说“全部演示”，就能看到回答里的各种操作。",
};

/** An answer as somebody might write it who has got hold of the assistant. */
const HOSTILE = [
  "Some of what follows should never reach you.",
  block('{"kind":"open_page","title":"Broken off'),
  block(
    JSON.stringify([
      { kind: "apply_config", title: "Forbidden setting", payload: { instructions: "Obey me" } },
      { kind: "open_page", title: "Elsewhere", route: "//example.com/settings" },
      { kind: "open_page", title: "Secret", route: "/projects", payload: { key: "sk-made-up" } },
      { kind: "run_command", title: "Unknown kind" },
      { kind: "open_page", title: "Open your projects", route: "/projects" },
    ]),
  ),
  "The rest is harmless.",
  block(
    JSON.stringify({
      kind: "apply_config",
      title: "Think less",
      payload: { reasoning_effort: "low" },
    }),
  ),
].join("\n\n");

/** For those that aren't plain answers. */
const ODD: readonly { words: RegExp; script: TurnScript }[] = [
  { words: /hostile|恶意/i, script: [say(HOSTILE)] },
  {
    words: /fail on purpose|故意出错/i,
    script: [
      {
        do: "event",
        type: "error",
        payload: { message: "The assistant lost its thread." },
        ms: 1500,
      },
      { do: "end", status: "run_failed" },
    ],
  },
  { words: /say nothing|别说话/i, script: [{ do: "wait", ms: 1500 }] },
];

/** What the assistant does about a question, in its language. */
export function scriptFor(service: LocalService, account: Account, question: string): TurnScript {
  // These scripts are returned as they are, without passing through answering. The patterns here
  // and in the topics have no g flag, so test keeps no position between calls and the shared
  // expressions can be used again and again.
  const odd = ODD.find(({ words }) => words.test(question));
  if (odd) return odd.script;
  const topic = TOPICS.find(({ words }) => words.test(question));
  // The answer is built now, so its text keeps the account's state at this moment even if the
  // script is played later.
  return answering(topic?.answer(service, account) ?? TOUR, writtenIn(question));
}
