/*
 * Scripts the start of a dev server: the command reports that it is ready, a `serve` step
 * announces the server, and the answer links to the page.
 */
import type { Reply } from "../reply";
import { run, say } from "../steps";
import type { Step } from "../turnScript";

/**
 * The printed address, the `serve` step and the preview link share this port; if they differed,
 * the link would miss the announced server.
 */
const PORT = 3000;

const serve = (name: string): Step => ({
  do: "serve",
  port: PORT,
  name,
  process: "node",
  folder: "site",
});

export const serveSite: Reply = {
  words: /\bdev server\b/i,
  scripts: [
    [
      run("npm run dev", `Ready on http://localhost:${PORT}`, { ms: 2600 }),
      serve("Start page"),
      say(
        `The dev server runs. [Open the start page](preview:http://localhost:${PORT}/), or read its source in [site/index.html](file:site/index.html).`,
      ),
    ],
  ],
};

export const serveSiteZh: Reply = {
  words: /开发服务器/,
  scripts: [
    [
      run("npm run dev", `Ready on http://localhost:${PORT}`, { ms: 2600 }),
      serve("首页"),
      say(
        `开发服务器已启动。可以[打开首页](preview:http://localhost:${PORT}/)，也可以看它的源码 [site/index.html](file:site/index.html)。`,
      ),
    ],
  ],
};
