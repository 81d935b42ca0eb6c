/**
 * Writes the icon sets of src/design/icons from published icon packages and the project's own
 * drawings. To add a glyph, add its name to a table here and run the script again. The packages are
 * no dependencies of the project: install them into a folder elsewhere and name that folder.
 *
 *   npm install --prefix FOLDER remixicon@4.8.0 @lobehub/icons-static-svg@1.107.0 simple-icons@16.38.0
 *   npx tsx scripts/buildIcons.ts FOLDER
 *
 * remixicon stays at 4.8.0: later versions came under a licence with limits.
 */
import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { basename, join } from "node:path";
import { fileURLToPath } from "node:url";

/** General glyphs: the app's name and the file in remixicon. */
const GLYPHS = {
  apple: "apple-fill",
  archive: "archive-line",
  arrowUp: "arrow-up-line",
  attach: "attachment-2",
  back: "arrow-left-s-line",
  bell: "notification-3-line",
  "bell-fill": "notification-3-fill",
  bolt: "flashlight-line",
  book: "book-open-line",
  brain: "brain-line",
  branch: "git-branch-line",
  bubble: "chat-3-line",
  "bubble-fill": "chat-3-fill",
  camera: "camera-line",
  check: "check-line",
  chevron: "arrow-right-s-line",
  child: "corner-down-right-line",
  "circle-fill": "circle-fill",
  clear: "close-circle-fill",
  clock: "time-line",
  "clock-fill": "time-fill",
  close: "close-line",
  cloud: "cloud-line",
  cloudOff: "cloud-off-line",
  code: "code-s-slash-line",
  compose: "edit-box-line",
  "compose-fill": "edit-box-fill",
  copy: "file-copy-line",
  cpu: "cpu-line",
  cursor: "cursor-line",
  desktop: "computer-line",
  "desktop-fill": "computer-fill",
  display: "rectangle-line",
  doc: "file-text-line",
  down: "arrow-down-s-line",
  download: "download-line",
  duo: "layout-column-line",
  ellipsis: "more-line",
  envelope: "mail-line",
  expand: "expand-diagonal-line",
  eye: "eye-line",
  folder: "folder-line",
  "folder-fill": "folder-fill",
  "folder-open": "folder-open-line",
  fork: "git-fork-line",
  fwd: "arrow-right-line",
  gauge: "dashboard-3-line",
  gear: "settings-3-line",
  "gear-fill": "settings-3-fill",
  globe: "global-line",
  hand: "hand",
  history: "history-line",
  home: "home-5-line",
  "home-fill": "home-5-fill",
  info: "information-line",
  key: "key-2-line",
  keyboard: "keyboard-line",
  laptop: "macbook-line",
  "laptop-fill": "macbook-fill",
  link: "link",
  live: "base-station-line",
  lock: "lock-line",
  menu: "menu-line",
  mic: "mic-line",
  minus: "subtract-line",
  moon: "moon-line",
  nosign: "forbid-2-line",
  openExt: "external-link-line",
  paperplane: "send-plane-line",
  pencil: "pencil-line",
  person: "user-line",
  phone: "smartphone-line",
  photo: "image-line",
  pin: "pushpin-line",
  play: "play-line",
  plus: "add-line",
  pulse: "pulse-line",
  queue: "play-list-add-line",
  refresh: "refresh-line",
  repeat: "repeat-line",
  safari: "compass-3-line",
  search: "search-line",
  server: "server-line",
  share: "share-forward-line",
  shield: "shield-line",
  "shield-full": "shield-flash-line",
  sidebar: "layout-left-line",
  sparkle: "sparkling-line",
  sparkles: "sparkling-2-line",
  steer: "corner-up-right-line",
  stop: "stop-fill",
  subagent: "node-tree",
  sync: "loop-right-line",
  terminal: "terminal-box-line",
  trash: "delete-bin-line",
  tray: "inbox-line",
  turnRight: "arrow-go-forward-line",
  up: "arrow-up-s-line",
  upload: "upload-line",
  wallet: "wallet-3-line",
  warn: "error-warning-line",
  "warn-triangle": "alert-line",
  wifiOff: "wifi-off-line",
};

/** What the product shows of its own features and is no drawing of its own. */
const PRODUCT = {
  "client-cloud": "remix:cloud-line",
  "client-computer": "remix:computer-line",
  "client-mcp": "vendor:mcp",
  "client-plugin": "remix:plug-line",
  "client-unlink": "remix:link-unlink",
  github: "remix:github-fill",
  "message-ai-3-line": "remix:message-ai-3-line",
};

/**
 * A value names a source and a file in it: "vendor:claude" reads `claude.svg` from the vendor
 * package. Two icons may share a file, as `b-claude` and `pv-anthropic` do. The app's names are
 * the keys, so renaming one changes what the written set exports.
 */
const PROVIDERS = {
  "b-claude": "vendor:claude",
  "b-openai": "vendor:openai",
  "pv-anthropic": "vendor:claude",
  "pv-azure": "vendor:azure",
  "pv-cloudflare": "vendor:cloudflare",
  "pv-deepseek": "vendor:deepseek",
  "pv-doubao": "vendor:doubao",
  "pv-fireworks": "vendor:fireworks",
  "pv-gemini": "vendor:gemini",
  "pv-groq": "vendor:groq",
  "pv-kimi": "vendor:kimi",
  "pv-minimax": "vendor:minimax",
  "pv-mistral": "vendor:mistral",
  "pv-novita": "vendor:novita",
  "pv-openai": "vendor:openai",
  "pv-openrouter": "vendor:openrouter",
  "pv-qwen": "vendor:qwen",
  "pv-siliconcloud": "vendor:siliconcloud",
  "pv-together": "vendor:together",
  "pv-vercel": "vendor:vercel",
  "pv-xai": "vendor:xai",
  "pv-zhipu": "vendor:zhipu",
  "vl-grok": "vendor:grok",
};

/**
 * `-color` belongs to the file's name: "vendor:figma-color" reads `figma-color.svg`. The same mark
 * may come from different packages in different tables, as `cn-vercel` does here and `pv-vercel`
 * above.
 */
const BRANDS = {
  "cn-atlassian": "service:atlassian",
  "cn-cloudflare": "vendor:cloudflare-color",
  "cn-figma": "vendor:figma-color",
  "cn-firebase": "service:firebase",
  "cn-gitlab": "service:gitlab",
  "cn-netlify": "service:netlify",
  "cn-railway": "service:railway",
  "cn-sentry": "service:sentry",
  "cn-stripe": "service:stripe",
  "cn-supabase": "service:supabase",
  "cn-vercel": "service:vercel",
  "hn-claude": "vendor:claude",
  "hn-codex": "vendor:codex",
  "hn-cursor": "vendor:cursor",
  "hn-deepseek": "vendor:deepseek",
  "hn-gemini": "vendor:geminicli",
  "hn-hermes": "vendor:hermesagent",
};

const packages = process.argv[2];
if (!packages) throw new Error("Name the folder that the icon packages are installed in.");

const at = (...path: string[]) => join(packages, "node_modules", ...path);
/**
 * Found from the script's own place, so the icons land in the same folder wherever the script is
 * started.
 */
const target = fileURLToPath(new URL("../src/design/icons/", import.meta.url));

const version = (name: string): string =>
  JSON.parse(readFileSync(at(name, "package.json"), "utf8")).version;
// Stops before anything is written. The versions of the other two packages aren't checked, but the
// notice records them.
if (version("remixicon") !== "4.8.0") throw new Error("remixicon has to be 4.8.0: see above.");

/**
 * Finds a glyph by its file name alone, so the tables needn't say which subfolder of the package
 * it lies in. Of two files with the same name, the one listed later would win.
 */
const remixFiles = new Map(
  readdirSync(at("remixicon", "icons"), { recursive: true, encoding: "utf8" }).map((file) => [
    basename(file, ".svg"),
    at("remixicon", "icons", file),
  ]),
);

/**
 * Gives the bare `<path>` element with nothing but its outline; colour and viewBox are left to
 * whoever wraps it.
 */
function remixPath(name: string): string {
  const file = remixFiles.get(name);
  const paths = file && readFileSync(file, "utf8").match(/<path [^>]*\/>/g);
  // An unknown name, a file without a path and one with several all end here, since the length is
  // then `undefined` or not 1. Taking just the first of several paths would lose part of the
  // drawing without a word.
  if (paths?.length !== 1) throw new Error(`${name} is no glyph of one path.`);
  // The space before `d=` keeps the pattern from matching the end of another attribute, such as
  // `id=`.
  return `<path d="${paths[0]?.match(/ d="([^"]*)"/)?.[1]}"/>`;
}

/** A whole document without what only a page of its own needs: title, lengths, styles. */
function plain(svg: string): string {
  // `root` gets the attributes of the opening tag, and `content` everything up to the last
  // `</svg>`, line breaks included.
  const [, root = "", content = ""] = svg.match(/<svg([^>]*)>([\s\S]*)<\/svg>/) ?? [];
  // Each match brings its leading space, so the joined text can follow another attribute directly.
  // From `<svg width="24" fill="none" viewBox="0 0 24 24">` it keeps ` viewBox="0 0 24 24"
  // fill="none"`: the order is that of this list, and without a width the drawing takes the size
  // that its place gives it.
  const kept = ["viewBox", "fill", "fill-rule", "stroke", "stroke-width"]
    .map((name) => root.match(new RegExp(` ${name}="[^"]*"`))?.[0] ?? "")
    .join("");
  // None of this changes the picture: `clip-rule` only matters inside a `clipPath`, and an empty
  // element means the same in its short form. Line breaks go last, with the spaces around them, so
  // that each drawing fits on one line of the written file.
  const inner = content
    .replace(/<title>.*?<\/title>|<!--[\s\S]*?-->/g, "")
    .replace(/ clip-rule="\w+"/g, "")
    .replace(/><\/(path|circle|rect|stop)>/g, "/>")
    .replace(/\s*\n\s*/g, "");
  // The namespace isn't among the kept attributes, so it is written anew; an SVG that stands as a
  // document of its own isn't drawn without it.
  return `<svg xmlns="http://www.w3.org/2000/svg"${kept}>${inner}</svg>`;
}

/**
 * Looks only at the opening tag, up to the first `>`: a fill on an inner path doesn't count.
 * Without any fill SVG paints black, whatever the colour of the text around it.
 */
const inCurrentColour = (svg: string) =>
  / fill="/.test(svg.slice(0, svg.indexOf(">")))
    ? svg
    : svg.replace("<svg", '<svg fill="currentColor"');

/**
 * The part before the colon in a table picks the reader, and the part after it is passed on. The
 * results still go through `plain`, so a reader may return a document without a namespace or with
 * a title.
 */
const SOURCES: Record<string, (name: string) => string> = {
  remix: (name) => `<svg fill="currentColor" viewBox="0 0 24 24">${remixPath(name)}</svg>`,
  // The file's own colours stay as they are, unlike those of a service mark, which may get the
  // colour of the text.
  vendor: (name) => readFileSync(at("@lobehub/icons-static-svg/icons", `${name}.svg`), "utf8"),
  service: (name) => inCurrentColour(readFileSync(at("simple-icons/icons", `${name}.svg`), "utf8")),
};

/**
 * Turns a table into whole SVG documents under the same names. `GLYPHS` doesn't pass through here,
 * as its values have no source and its set holds bare paths.
 */
function documents(table: Record<string, string>): Record<string, string> {
  return Object.fromEntries(
    Object.entries(table).map(([icon, from]) => {
      // "remix:cloud-line" gives the source "remix" and the name "cloud-line".
      const [source = "", name = ""] = from.split(":");
      const read = SOURCES[source];
      // A mistyped source stops the run and names the icon, rather than leaving a gap in the set.
      if (!read) throw new Error(`${icon}: nothing is read from ${source}.`);
      return [icon, plain(read(name))];
    }),
  );
}

/**
 * Read once for all the sets, and stripped in the same way as the drawings from packages.
 */
const drawings = readdirSync(join(target, "drawings")).map((file) => [
  basename(file, ".svg"),
  plain(readFileSync(join(target, "drawings", file), "utf8")),
]);
const drawn = (belongs: (icon: string) => boolean): Record<string, string> =>
  Object.fromEntries(drawings.filter(([icon = ""]) => belongs(icon)));

/**
 * Writes one set as a module that exports an object under the set's name, replacing the earlier
 * file whole. Nobody should edit the result by hand.
 */
function write(set: string, icons: Record<string, string>) {
  // Sorted, so that moving an entry within a table doesn't change the file. A name like `bell`
  // stands bare, while "bell-fill" needs quotes because of its hyphen. The drawings stand in
  // single quotes since their attributes use double ones, so a drawing must not contain a single
  // quote.
  const rows = Object.keys(icons)
    .sort()
    .map((icon) => `  ${/^\w+$/.test(icon) ? icon : `"${icon}"`}: '${icons[icon]}',\n`);
  const file = `// Written by scripts/buildIcons.ts. NOTICE.md beside this file holds the licences.
// biome-ignore-all format: one drawing a line

export const ${set} = {
${rows.join("")}};
`;
  writeFileSync(join(target, `${set}.ts`), file);
}

// This set holds only `<path>` elements, while the three below hold whole documents; code that
// shows them can't treat them alike.
write(
  "remixIcons",
  Object.fromEntries(Object.entries(GLYPHS).map(([icon, file]) => [icon, remixPath(file)])),
);
// Takes the drawings that neither of the next two sets claims. The three conditions together put
// each drawing into exactly one set, so a new prefix in one of them has to be left out here too.
// Drawings are spread last and replace a table's entry of the same name.
write("productIcons", { ...documents(PRODUCT), ...drawn((icon) => !/^(pv|cn|hn)-/.test(icon)) });
// Only the prefix `pv-` brings a drawing here. The table also has names with `b-` and `vl-`, but a
// drawing named so would go to the product icons.
write("providerIcons", { ...documents(PROVIDERS), ...drawn((icon) => icon.startsWith("pv-")) });
write("brandIcons", { ...documents(BRANDS), ...drawn((icon) => /^(cn|hn)-/.test(icon)) });

// Versions and the Apache text are read from the installed packages, so the notice matches what
// the sets were just built from. The MIT text is written out here and has to be kept up by hand.
writeFileSync(
  join(target, "NOTICE.md"),
  `# Outlines from others

The files in \`drawings/\` are the project's own, but for the outlines in those of Linear and Notion (Simple Icons). Marks of companies and products belong to their owners and only name them.

- General glyphs (\`remixIcons.ts\`) and some of \`productIcons.ts\`: Remix Icon ${version("remixicon")}, Apache License 2.0, below.
- Marks of model vendors and agent harnesses, and a few others: \`@lobehub/icons-static-svg\` ${version("@lobehub/icons-static-svg")}, MIT License, below.
- Marks of connected services in one colour: Simple Icons ${version("simple-icons")}, CC0 1.0 (public domain).

The outlines are unchanged; what stood around them was left out.

## MIT License

Copyright (c) LobeHub

Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated documentation files (the "Software"), to deal in the Software without restriction, including without limitation the rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.

## Apache License 2.0

\`\`\`
${readFileSync(at("remixicon", "License"), "utf8").trim()}
\`\`\`
`,
);
