/*
 * Scripts a check of 840 pages, once in English and once in Chinese. Both replies give the command
 * one line as `output` and pass the full listing in `prints`.
 */
import type { Reply } from "../reply";
import { run, say } from "../steps";

const PAGES = 840;

/** A command with much to tell: over 32 KB, with page names in two scripts. */
function report(): string {
  const lines = Array.from({ length: PAGES }, (_, at) => {
    const name = at % 4 === 0 ? `长椅-${at}` : `bench-${at}`;
    // Counts run from 3 to 11: page 8 is `长椅-8` with 3 + 8 links.
    return `✓ /benches/${name}/index.html  ${3 + (at % 9)} links`;
  });
  return [...lines, `🪑 ${PAGES} pages, no dead links`, ""].join("\n");
}

export const checkLinks: Reply = {
  words: /\b(check|test)\b.*\blinks\b/i,
  scripts: [
    [
      run("npm run check-links", `${PAGES} pages, no dead links`, { ms: 6000, prints: report() }),
      say(`All links on the ${PAGES} pages lead somewhere.`),
    ],
  ],
};

export const checkLinksZh: Reply = {
  words: /检查.*链接/,
  scripts: [
    [
      run("npm run check-links", `${PAGES} 个页面，没有失效链接`, { ms: 6000, prints: report() }),
      say(`${PAGES} 个页面上的链接都有效。`),
    ],
  ],
};
