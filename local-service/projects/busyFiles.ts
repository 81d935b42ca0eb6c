/*
 * Gives the files that projects of the "busy" scenario start with, by project id and then by path.
 * Most contents stand here as text; those of the seed library and the printed poster come from
 * elsewhere, and the minutes are generated. It is a function, so each call builds new objects.
 * Projects that are not named here, such as prj_garden, get no files from it. In prj_seeds the
 * library is spread first, so the entries after it win where a path is the same.
 */
import { printedPoster } from "../attachments/samplePictures";
import { PRINTED_POSTER } from "../sessions/stories/seedSwap";
import { colourCards, seedLibraryFiles } from "./seedLibrary";

/**
 * Maps a path within the project to its content, as text or as bytes for pictures. Folders have no
 * entries of their own and show only in the paths, as in "issues/february.md".
 */
type Contents = Readonly<Record<string, string | Buffer>>;

/**
 * Two digits each, as they go straight into the file names and keep them in order of time. Five
 * months in seven years make 35 files, from "2019-02.md" to "2025-11.md".
 */
const MEETING_MONTHS = ["02", "04", "06", "09", "11"];

/** One file for each meeting since 2019, more than a project's page lists. */
const minutes = () =>
  Object.fromEntries(
    Array.from({ length: 7 }, (_, years) => 2019 + years).flatMap((year) =>
      MEETING_MONTHS.map((month) => [
        `${year}-${month}.md`,
        `# House council, ${year}-${month}\n\n- The roof leaks.\n`,
      ]),
    ),
  );

/** Of each project: what is in it before any session begins. */
export const busyFiles = (): Readonly<Record<string, Contents>> => ({
  prj_seeds: {
    ...seedLibraryFiles(),
    "cards/index.html": colourCards,
    [PRINTED_POSTER]: Buffer.from(printedPoster.content),
  },
  prj_tides: {
    "README.md": "# Tide clock\n\nShows the next high water in the harbour café.\n",
    "config/station.json": '{ "station": "lighthouse", "offsetMinutes": 0 }\n',
  },
  prj_cookbook: {
    "app/search.py": "def matches(word, entry):\n    return word == entry\n",
    "data/ingredients.json": '{ "春笋": [3, 4], "荠菜": [2, 3, 4], "莲藕": [9, 10, 11] }\n',
  },
  prj_choir: {
    "letters/summer.md": "Dear singers,\n\nthe boiler room has good acoustics and no air.\n",
    "rehearsals.csv": "day,place\n2026-03-04,school hall\n2026-03-11,boiler room\n",
    "scores/README.md": "Scans only. Pencil marks of the tenors are not part of the music.\n",
  },
  prj_newsletter: {
    "issues/february.md": "# February\n\nThe ice is back on the harbour, and so are the skaters.\n",
    "march.md": "# March\n\nThe seed swap is on the 21st.\n",
    "package.json": '{ "name": "newsletter", "private": true }\n',
    "tools/check-links.js": "// Follows every link once.\n",
  },
  prj_benches: {
    "benches.csv": "id,lat,lon\n1,59.32,18.07\n",
    "map/index.ts": "const style = (shade: boolean) => ({ colour: grey });\n",
  },
  prj_books: {
    "书目.csv": "书名,带来的人\n城南旧事,小林\n昆虫记,阿敏\n",
    "海报/说明.md": "A3 横版，印二十张。\n",
  },
  prj_minutes: { ...minutes(), "templates/agenda.md": "1. Roof\n2. Cake\n3. Anything else\n" },
  prj_reading_room: {
    "plans/reading-room.svg": `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 160">
  <rect x="8" y="8" width="224" height="144" fill="#ddd" />
  <rect x="8" y="8" width="224" height="20" fill="#8a6a45" />
  <circle cx="120" cy="96" r="24" fill="#d9a441" />
</svg>
`,
  },
});
