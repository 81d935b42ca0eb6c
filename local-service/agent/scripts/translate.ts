/*
 * Builds one turn in which ten subagents translate the start page side by side, worded in English
 * or Chinese. `translateInto` runs once per language when the module loads, and its result is a
 * finished list of steps: plan in progress, all delegations, plan completed, answer. The wording
 * comes in through `words`, while commands and durations are the same for both languages.
 */
import type { Reply } from "../reply";
import { read, run, say } from "../steps";
import type { Delegation, Step, TurnScript } from "../turnScript";

/**
 * Order matters: the entry at index 1 gets the German glossary, so `de` must stay second. The
 * closing texts say “ten” in words and don’t follow the length of this list.
 */
const LANGUAGES = [
  { code: "da", en: "Danish", zh: "丹麦语" },
  { code: "de", en: "German", zh: "德语" },
  { code: "es", en: "Spanish", zh: "西班牙语" },
  { code: "fi", en: "Finnish", zh: "芬兰语" },
  { code: "fr", en: "French", zh: "法语" },
  { code: "it", en: "Italian", zh: "意大利语" },
  { code: "ja", en: "Japanese", zh: "日语" },
  { code: "ko", en: "Korean", zh: "韩语" },
  { code: "pl", en: "Polish", zh: "波兰语" },
  { code: "pt", en: "Portuguese", zh: "葡萄牙语" },
];

type Words = {
  plan: string;
  task(language: string): string;
  brief: string;
  summary: string;
  end: string;
};

/** Ten subagents at once. The second asks for a download, and all of them still have work after that. */
function translateInto(language: "en" | "zh", words: Words): TurnScript {
  const fetchGlossary: Step = {
    do: "ask",
    irreversible: true,
    approval: {
      kind: "permission",
      tool: "Bash",
      detail: "curl -O https://example.com/glossary-de.csv",
    },
    allowed: [run("curl -O https://example.com/glossary-de.csv", "", { ms: 2000 })],
  };
  // The download sits between reading and translating, in the second delegation alone: that one
  // has four steps, the other nine have three.
  const delegations = LANGUAGES.map(
    (one, at): Delegation => ({
      task: words.task(one[language]),
      agent: "translator",
      brief: words.brief,
      steps: [
        read("site/index.html"),
        ...(at === 1 ? [fetchGlossary] : []),
        run(`npm run translate -- --to ${one.code}`, "48 texts", { ms: 1200 }),
        run(`npm run spelling -- ${one.code}`, "", { ms: 600 }),
      ],
      summary: words.summary,
    }),
  );
  // Both calls use the id `pln_translate`, so the second marks the same item as done.
  const plan = (status: "in_progress" | "completed"): Step => ({
    do: "plan",
    plan: "pln_translate",
    items: [{ title: words.plan, status }],
  });
  return [
    plan("in_progress"),
    { do: "delegateAll", delegations },
    plan("completed"),
    say(words.end),
  ];
}

export const translate: Reply = {
  words: /\btranslate\b/i,
  scripts: [
    translateInto("en", {
      plan: "Translate the start page",
      task: (language) => `Translate into ${language}`,
      brief: "Translate the start page. Leave the Latin names as they are.",
      summary: "All 48 texts are translated.",
      end: "The start page is there in ten more languages.",
    }),
  ],
};

export const translateZh: Reply = {
  words: /翻译/,
  scripts: [
    translateInto("zh", {
      plan: "翻译首页",
      task: (language) => `翻译成${language}`,
      brief: "翻译首页，拉丁学名保持不变。",
      summary: "48 条文字都翻译好了。",
      end: "首页现在多了十种语言。",
    }),
  ],
};
