/*
 * Keeps a handful of sample packages in memory and lists them on a page with download links. Two
 * can be imported, and three are made to fail, each at a different check of the package reader.
 * Contents are built once when the module loads, so a sample has the same bytes, and so the same
 * digest, at every download.
 */
import { escapeHtml, page } from "../http/page";
import type { Language, Pair } from "../language";
import { PACKAGE_VERSION, type SessionPackage } from "./sessionPackage";

type Sample = { about: Pair; content: string };

/**
 * The version can be set apart from the session, so that a sample can claim one that the reader
 * doesn't take.
 */
const packed = (session: Omit<SessionPackage, "version">, version = PACKAGE_VERSION) =>
  JSON.stringify({ version, ...session }, undefined, 2);

/**
 * Also the base of the three failing samples, so a change here changes their bytes too. The import
 * test expects this title and four messages.
 */
const bells: Omit<SessionPackage, "version"> = {
  source: "claude_code",
  title: "Wind chimes that keep quiet at night",
  messages: [
    {
      role: "user",
      text: "The neighbours like my wind chimes until ten in the evening. Can they stop by themselves?",
    },
    {
      role: "assistant",
      text: "Yes. A small servo can lift a felt ring against the tubes at ten and lower it at seven.\n\n- **Servo:** any 9 g one will do\n- **Ring:** 3 mm felt, 60 mm across\n- **Clock:** the board’s own, set by radio once a day",
    },
    { role: "user", text: "And in a storm?" },
    {
      role: "assistant",
      text: "Then the ring stays up at any hour. I have added a wind limit of 50 km/h, measured by how often the tubes touch the felt.",
    },
  ],
};

const tea: Omit<SessionPackage, "version"> = {
  source: "codex",
  title: "给茶叶罐做标签",
  messages: [
    { role: "user", text: "我有十二个茶叶罐，帮我想一套标签，老人也要看得清。" },
    {
      role: "assistant",
      text: "可以用大字写茶名，小字写年份和水温：\n\n1. **白茶**：85°C\n2. **乌龙**：95°C\n3. **普洱**：100°C\n\n每一类用一种底色，罐子转到背面也认得出来。",
    },
  ],
};

/**
 * The page lists them in this order. The damaged one is cut after 200 characters, inside the text
 * of the first message, so it no longer parses as JSON. The newer one says version 2 where the
 * reader takes 1. The last differs from the first in its source alone, so it passes the version
 * check and fails on the origin.
 */
const samples: ReadonlyMap<string, Sample> = new Map([
  [
    "wind-chimes.cshare",
    { about: { en: "A session in English", zh: "一个英文会话" }, content: packed(bells) },
  ],
  [
    "tea-labels.cshare",
    { about: { en: "A session in Chinese", zh: "一个中文会话" }, content: packed(tea) },
  ],
  [
    "damaged.cshare",
    {
      about: { en: "A damaged package", zh: "损坏的会话包" },
      content: packed(bells).slice(0, 200),
    },
  ],
  [
    "newer-version.cshare",
    {
      about: { en: "From a newer version", zh: "来自更新的版本" },
      content: packed(bells, PACKAGE_VERSION + 1),
    },
  ],
  [
    "unknown-source.cshare",
    {
      about: { en: "Recorded by an unknown agent", zh: "由未知的智能体录制" },
      content: packed({ ...bells, source: "abacus" }),
    },
  ],
]);

/**
 * Gives undefined for an unknown name. A Map knows just its own entries, so a name from an address
 * such as "constructor" finds nothing.
 */
export const samplePackage = (name: string): string | undefined => samples.get(name)?.content;

const texts = {
  en: {
    title: "Session packages",
    note: "Download one, and pick it in the app under “Import sessions”.",
  },
  zh: { title: "会话包", note: "下载一个，然后在应用的「导入会话」中选择它。" },
};

/** Packages to try an import with. */
export function packagesPage(lang: Language): string {
  const { title, note } = texts[lang];
  // The names are fixed keys of the table above and go into the address as they stand; a new one
  // must need no escaping in a URL or an attribute.
  const links = [...samples].map(
    ([name, { about }]) =>
      `<li><a href="/local/packages/${name}" download>${escapeHtml(about[lang])}</a></li>`,
  );
  // The page escapes its title but not this body, so the notes must stay free of characters that
  // mean something in HTML.
  return page(lang, title, `<p>${note}</p><ul>${links.join("")}</ul>`);
}
