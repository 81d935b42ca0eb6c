/*
 * Builds replies that put a request to the user, from one list of topics for each language. A
 * topic pairs the words that call for it with the request and its two follow-ups. `oneByOne` makes
 * a reply of each topic, while `allAtOnce` gathers the requests of a whole list into one step, so
 * both ways of asking share the same data.
 */
import type { Reply } from "../reply";
import { say, think } from "../steps";
import type { Ask, TurnScript } from "../turnScript";

/** A request of each kind, in English and in Chinese, with the words that make the agent ask it. */

type Topic = { words: RegExp; ask: Ask };

/**
 * `yes` and `no` become the follow-ups for an allowed and a denied request. They depend on the
 * decision alone: whether the user picks Saturday or Sunday, the agent says the same sentence.
 */
const topic = (words: RegExp, approval: Ask["approval"], yes: string, no: string): Topic => ({
  words,
  ask: { approval, allowed: [say(yes)], denied: [say(no)] },
});

/**
 * Wraps labels for the entries of `questions`. The short form with a single `question`, as in the
 * "ask me" topic, takes plain strings instead.
 */
const options = (...labels: string[]) => labels.map((label) => ({ label }));

/**
 * A command of five lines, shared by both languages. It serves only as the detail of a request:
 * the follow-up is a sentence, so no Bash step comes after it.
 */
const PRINT_POSTERS = [
  "for size in a2 a3 a4; do",
  '  npm run poster -- --size "$size" --out "print/fair-$size.pdf"',
  "done",
  "zip -r posters.zip print",
  "rm -r print",
].join("\n");

/**
 * The first topic that matches wins, so "ask me about the stalls" brings the stalls and "ask me
 * about the posters" the choice of a day. The `\b` marks ask for whole words: "poster" alone calls
 * up nothing here. The question under `unlock` is secret, so `answersOf` drops it and the logged
 * output is `{"answers":{}}`.
 */
const english: readonly Topic[] = [
  topic(
    /\bssh\b/i,
    { kind: "sensitive_path", tool: "Read", detail: "/home/mara/.ssh/config" },
    "The fair’s server is called `orchard` in your settings.",
    "I’ll do without the server’s name.",
  ),
  topic(
    /\be-?mail\b/i,
    {
      kind: "permission",
      tool: "send_email",
      action: {
        kind: "gmail_send",
        to: ["orders@linden-print.example", "jonas@seeds.example"],
        subject: "Posters for the spring fair",
      },
      detail:
        "Hello both, the posters for the spring fair are ready. We need twenty in A2 and fifty in A3, on the paper that we had last year.\n\nJonas can fetch them on Thursday after four.\n\nThank you,\nMara",
    },
    "The printer has the order, and Jonas knows about Thursday.",
    "The email to the printer stays a draft.",
  ),
  topic(
    /\blog in\b/i,
    {
      kind: "desktop_help",
      detail: "Sign in to the bank’s portal; it asks for a code from your phone.",
    },
    "The bank shows eleven stall fees as paid.",
    "I haven’t looked at the bank.",
  ),
  topic(
    /\bpayment key\b/i,
    {
      kind: "secret_request",
      secret_request: {
        env_name: "TICKETS_TEST_KEY",
        label: "Test key of the ticket shop",
        reason: "The payment tests need a test key. It stays in this session.",
      },
    },
    "With the key, all nine payment tests pass.",
    "Without a key the payment tests have to wait.",
  ),
  topic(
    /\bunlock\b/i,
    {
      kind: "question",
      questions: [
        {
          question_id: "passphrase",
          question: "What is the passphrase of last year’s archive?",
          secret: true,
        },
      ],
    },
    "The archive is open. Last year had 31 stalls.",
    "The archive stays closed.",
  ),
  topic(
    /\bstalls\b/i,
    {
      kind: "question",
      questions: [
        {
          question_id: "stalls",
          header: "Stalls",
          question: "Which stalls stand under the roof?",
          options: options("Seeds", "Books", "Cakes"),
          multi_select: true,
        },
        {
          question_id: "opening",
          header: "Opening",
          question: "When does the fair open?",
          options: options(
            "At ten",
            "At noon, when the choir has finished its rehearsal in the hall",
          ),
          allow_other: true,
        },
      ],
    },
    "The stalls have their places on the plan.",
    "The stalls stand as they did last year.",
  ),
  topic(
    /\bask me\b/i,
    {
      kind: "question",
      question: "Which day should the fair be on?",
      options: ["Saturday", "Sunday"],
    },
    "The day is in the calendar.",
    "The day stays open for now.",
  ),
  topic(
    /\bposters\b/i,
    { kind: "permission", tool: "Bash", detail: PRINT_POSTERS },
    "The posters are in `posters.zip`.",
    "I made no posters.",
  ),
];

/**
 * The same eight topics in the same order, with the same question ids and `env_name`. The patterns
 * do without `\b`, which knows only Latin letters, digits and the underscore as parts of words and
 * would find no boundary between Chinese characters. The email differs in kind as well:
 * `outlook_send` here, `gmail_send` in English.
 */
const chinese: readonly Topic[] = [
  topic(
    /ssh/i,
    { kind: "sensitive_path", tool: "Read", detail: "/home/mara/.ssh/config" },
    "集市的服务器在你的配置里叫 `orchard`。",
    "那我不用服务器的名字了。",
  ),
  topic(
    /邮件/,
    {
      kind: "permission",
      tool: "send_email",
      action: {
        kind: "outlook_send",
        to: ["orders@linden-print.example", "jonas@seeds.example"],
        subject: "春季集市的海报",
      },
      detail:
        "两位好，春季集市的海报做好了。我们需要 A2 二十张、A3 五十张，纸张和去年一样。\n\nJonas 周四下午四点以后可以去取。\n\n谢谢！\nMara",
    },
    "印刷店收到订单了，Jonas 也知道周四的事。",
    "给印刷店的邮件先留作草稿。",
  ),
  topic(
    /登录/,
    { kind: "desktop_help", detail: "请登录网上银行，它需要你手机上的验证码。" },
    "银行显示已有十一个摊位交了费。",
    "我没有查看银行。",
  ),
  topic(
    /密钥/,
    {
      kind: "secret_request",
      secret_request: {
        env_name: "TICKETS_TEST_KEY",
        label: "售票系统的测试密钥",
        reason: "支付测试需要一个测试密钥，它只用在这个会话里。",
      },
    },
    "有了密钥，九个支付测试都通过了。",
    "没有密钥，支付测试只能先等等。",
  ),
  topic(
    /解锁/,
    {
      kind: "question",
      questions: [{ question_id: "passphrase", question: "去年存档的口令是什么？", secret: true }],
    },
    "存档打开了，去年有 31 个摊位。",
    "存档先不打开。",
  ),
  topic(
    /摊位/,
    {
      kind: "question",
      questions: [
        {
          question_id: "stalls",
          header: "摊位",
          question: "哪些摊位放在棚子下面？",
          options: options("种子", "旧书", "点心"),
          multi_select: true,
        },
        {
          question_id: "opening",
          header: "开场",
          question: "集市几点开始？",
          options: options("十点", "中午，等合唱团排练结束"),
          allow_other: true,
        },
      ],
    },
    "摊位都在平面图上排好了。",
    "摊位就按去年的位置摆。",
  ),
  topic(
    /问我/,
    { kind: "question", question: "集市定在哪一天？", options: ["周六", "周日"] },
    "日子已经写进日历了。",
    "日子先不定。",
  ),
  topic(
    /海报/,
    { kind: "permission", tool: "Bash", detail: PRINT_POSTERS },
    "海报都在 `posters.zip` 里。",
    "我没有做海报。",
  ),
];

/**
 * `askAll` puts all the requests into one `answers` beat. With eight topics the turn goes on only
 * when all eight are answered, and then the eight follow-ups come in the order of the list.
 */
const allAtOnce = (topics: readonly Topic[], thought: string): TurnScript => [
  think(thought, 1200),
  { do: "askAll", asks: topics.map(({ ask }) => ask) },
];

/**
 * Each reply has a single script with a single step, so the random pick has no choice to make.
 */
const oneByOne = (topics: readonly Topic[]): Reply[] =>
  topics.map(({ words, ask }) => ({ words, scripts: [[{ do: "ask", ...ask }]] }));

export const askEverything = allAtOnce(english, "Better to ask it all now than bit by bit.");

/**
 * The reply for everything has to stand first: "ask me everything" also matches `\bask me\b`, and
 * further down it would lose to that topic.
 */
export const askAbout: readonly Reply[] = [
  { words: /\bask me everything\b/i, scripts: [askEverything] },
  ...oneByOne(english),
];

/**
 * The order matters here too, since 全都问我 contains 问我.
 */
export const askAboutZh: readonly Reply[] = [
  { words: /全都问我/, scripts: [allAtOnce(chinese, "与其一点一点问，不如现在一次问完。")] },
  ...oneByOne(chinese),
];
