/*
 * Maps a message to one script that can be played. The language of the text selects one of two
 * parallel lists, a search from the top settles on a reply, and the random source picks among that
 * reply's scripts. Where no words match, the introduction in the same language steps in.
 */
import { writtenIn } from "../language";
import type { Random } from "../random";
import type { Reply } from "./reply";
import { askAbout, askAboutZh } from "./scripts/askAbout";
import { askFirst, askFirstZh } from "./scripts/askFirst";
import { checkLinks, checkLinksZh } from "./scripts/checkLinks";
import { checkout, checkoutZh } from "./scripts/checkout";
import { fixTests, fixTestsZh } from "./scripts/fixTests";
import { introduce, introduceZh } from "./scripts/introduce";
import { runCommand, runCommandZh } from "./scripts/runCommand";
import { serveSite, serveSiteZh } from "./scripts/serveSite";
import { translate, translateZh } from "./scripts/translate";
import { writeDown, writeDownZh } from "./scripts/writeDown";
import type { TurnScript } from "./turnScript";

/**
 * The order decides between replies that both match. "Send an email" fits the email topic in
 * `askAbout` and the word `send` in `askFirst`; the topic wins because it stands earlier.
 */
const english: readonly Reply[] = [
  runCommand,
  serveSite,
  checkLinks,
  checkout,
  ...askAbout,
  askFirst,
  fixTests,
  translate,
  writeDown,
];
const chinese: readonly Reply[] = [
  runCommandZh,
  serveSiteZh,
  checkLinksZh,
  checkoutZh,
  ...askAboutZh,
  askFirstZh,
  fixTestsZh,
  translateZh,
  writeDownZh,
];

/** What the agent does about a message: the first reply whose words occur in it, in its language. */
export function chooseScript(text: string, random: Random): TurnScript {
  const inChinese = writtenIn(text) === "zh";
  const replies = inChinese ? chinese : english;
  // `words` must not carry the `g` or `y` flag: `test` would then remember its position from one
  // message to the next and miss matches.
  const reply =
    replies.find(({ words }) => words.test(text)) ?? (inChinese ? introduceZh : introduce);
  return random.pick(reply.scripts);
}
