import { drawPng } from "../attachments/drawPng";

/** The seed library's project: a small site that works, and files of every kind around it. */

const page = (title: string, body: string) => `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>${title}</title>
    <link rel="stylesheet" href="style.css" />
  </head>
  <body>
    <header>
      <a href="./"><img src="logo.svg" alt="" width="32" height="32" /> Seed library</a>
      <a href="about.html">About</a>
    </header>
${body}
  </body>
</html>
`;

const START = page(
  "Seed library",
  `    <form action="./">
      <input name="words" type="search" placeholder="Bean, blue, Tomasz …" aria-label="Search" />
      <button>Search</button>
    </form>
    <main></main>`,
);

/** What the agent makes of the start page. */
export const JARS_PLACE = `<main id="jars"></main>
    <script src="search.js"></script>`;

const ABOUT = page(
  "About the seed library",
  `    <main>
      <h1>214 jars and a notebook</h1>
      <p>Take what you will sow. Bring back what you can. Tell us which one surprised you.</p>
      <p>
        Names follow <a href="https://example.org/plant-names">the list of cultivated plants</a>.
        Questions go to <a href="mailto:seeds@example.com">seeds@example.com</a>.
      </p>
      <p><a href="./">All jars</a></p>
    </main>`,
);

const STYLE = `:root { color-scheme: light dark; font: 17px/1.5 system-ui, sans-serif; }
body { max-width: 34rem; margin: 0 auto; padding: 0 1.25rem 3rem; background: light-dark(#fbf8f0, #1d211c); }
header { display: flex; justify-content: space-between; align-items: center; padding: 1rem 0; }
header a { display: flex; gap: .5rem; align-items: center; min-height: 3rem; color: inherit; text-decoration: none; font-weight: 600; }
a { color: light-dark(#2f5847, #a9cdb4); }
form { display: flex; gap: .5rem; margin: .5rem 0 1.5rem; }
input, button { font: inherit; height: 3rem; padding: 0 1rem; border: 1px solid #8a9a8a; border-radius: 1.5rem; background: none; color: inherit; }
input { flex: 1; min-width: 0; }
button { background: #2f5847; border-color: #2f5847; color: white; }
.jar { display: flex; gap: 1rem; align-items: center; padding: .75rem 0; color: inherit; text-decoration: none; }
.jar i { flex: none; width: 2.75rem; height: 2.75rem; border-radius: .75rem; }
.jar small { display: block; opacity: .7; }
`;

/** The page's own script: the jars that match the words, or one jar. */
export const SEARCH_SCRIPT = `const asked = new URLSearchParams(location.search);
const words = (asked.get("words") ?? "").toLowerCase();
const month = new Date().getMonth() + 1;

const byName = (a, b) => a.name.localeCompare(b.name);
const bySowingMonth = (a, b) => (a.sow - month + 12) % 12 - (b.sow - month + 12) % 12 || byName(a, b);
const order = byName;

const row = ({ jar, name, giver, sow, colour }) =>
  \`<a class="jar" href="./?jar=\${jar}"><i style="background:\${colour}"></i>
  <span>\${name}<small>from \${giver}, sow in month \${sow}</small></span></a>\`;

const one = ({ name, giver, note }) =>
  \`<h1>\${name}</h1><p>\${note}</p><p>Brought by \${giver}.</p><p><a href="./">All jars</a></p>\`;

fetch("jars.json")
  .then((reply) => reply.json())
  .then((jars) => {
    const chosen = jars.find(({ jar }) => String(jar) === asked.get("jar"));
    const found = jars.filter((jar) => JSON.stringify(jar).toLowerCase().includes(words));
    document.getElementById("jars").innerHTML = chosen
      ? one(chosen)
      : found.sort(order).map(row).join("") || "<p>No jar has that.</p>";
  });
`;

const JARS = [
  [1, "Blue lake bean", "Ines", 5, "#5b7f4f", "Climbs whatever stands still."],
  [2, "Bishop’s crown", "Tomasz", 2, "#b5523b", "A pepper with a hat. Not as hot as it looks."],
  [3, "Sweet pea", "the choir", 3, "#b48ab8", "Smells of the first warm evening."],
  [4, "Broad bean", "Jonas", 2, "#8a6a45", "Can be sown before anybody believes in spring."],
  [5, "Black krim", "Mara", 3, "#6b3a36", "The tomato that wins every argument."],
  [6, "Spinach “Matador”", "Ines", 8, "#3f6b45", "Sow it again when everything else is over."],
  [7, "Marigold", "number 14", 4, "#d9a441", "Keeps the snails thinking."],
  [17, "Handsome Johnny", "Tomasz", 5, "#e8e0cf", "A white bean with a red heart."],
].map(([jar, name, giver, sow, colour, note]) => ({ jar, name, giver, sow, colour, note }));

const LOGO = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">
  <path d="M8 12h16v14a3 3 0 0 1-3 3H11a3 3 0 0 1-3-3z" fill="#9db8a5" />
  <path d="M7 7h18v4H7z" fill="#2f5847" />
  <circle cx="13" cy="23" r="2.5" fill="#b5523b" />
  <circle cx="19" cy="21" r="2.5" fill="#d9a441" />
</svg>
`;

/** For the jar of which there is no photo. */
export const BEAN_PICTURE = drawPng(1600, 1600, "#f8f3e4", [
  ["#5b7f4f", 300, 550, 1000, 550, 275],
  ["#7fa06f", 475, 650, 300, 170, 85],
]);

const plantNames = () =>
  Array.from({ length: 6200 }, (_, at) => {
    const number = String(at + 1).padStart(4, "0");
    return `${number}  Phaseolus vulgaris, cultivar ${number}: accepted`;
  }).join("\n");

/** One for each jar, more than a listing holds. */
const labels = () =>
  Object.fromEntries(
    Array.from({ length: 214 }, (_, at) => {
      const jar = String(at + 1).padStart(3, "0");
      return [`labels/jar-${jar}.txt`, `Jar ${jar}\nBring back what you can.\n`];
    }),
  );

/** Before the agent begins. */
export const seedLibraryFiles = (): Readonly<Record<string, string | Buffer>> => ({
  ...labels(),
  ".env": "PRINTER_PIN=0000\n",
  "README.md": "# Seed library\n\n214 jars, one very tired notebook, and a site for them.\n",
  "jars.csv": "jar,name,year,giver\n1,Blue lake bean,2021,Ines\n2,Bishop’s crown,2019,Tomasz\n",
  "node_modules/tiny-search/index.js": "module.exports = (list, word) => list.includes(word);\n",
  "notes/plant-names.txt": plantNames(),
  "notes/种子记录.md": "# 种子记录\n\n三月：甜豌豆泡一夜再种。\n五月：豆子等霜过了再下地。\n",
  "packet.svg": LOGO,
  "site/about.html": ABOUT,
  "site/index.html": START,
  "site/jars.json": `${JSON.stringify(JARS, null, 2)}\n`,
  "site/logo.svg": LOGO,
  "site/style.css": STYLE,
});

/** A second, smaller site in the same project. */
export const colourCards = `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>Colour cards</title>
    <style>${STYLE}</style>
  </head>
  <body>
    <h1>Colours of the packets</h1>
${JARS.map(({ name, colour }) => `    <p class="jar"><i style="background:${colour}"></i> ${name}</p>`).join("\n")}
  </body>
</html>
`;
