import type { Project, ProjectSource } from "@/core/contract/project";
import { mara } from "../accounts/people";
import { printedPoster } from "../attachments/samplePictures";
import { DAY } from "../clock";
import type { LocalService } from "../localService";
import { PRINTED_POSTER } from "../sessions/stories/seedSwap";
import { colourCards, seedLibraryFiles } from "./seedLibrary";

const github = (repo: string): ProjectSource[] => [
  { kind: "github", repo_full_name: repo, role: "primary", ref: "main" },
];

const cloud: Partial<Project> = {
  state: "published",
  run_location: "cloud",
  default_branch: "main",
  sources: [],
};

const folderOn = (local_device_id: string): Partial<Project> => ({
  ...cloud,
  run_location: "local",
  local_origin: "folder",
  local_device_id,
});

const PROJECTS: readonly Project[] = [
  {
    ...cloud,
    project_id: "prj_seeds",
    name: "seed-library",
    pinned: true,
    sources: github("example/seed-library"),
  },
  { ...cloud, project_id: "prj_tides", name: "tide-clock", sources: github("example/tide-clock") },
  { ...cloud, project_id: "prj_cookbook", name: "cookbook" },
  { ...cloud, project_id: "prj_choir", name: "choir" },
  { ...cloud, project_id: "prj_newsletter", name: "newsletter" },
  { ...cloud, project_id: "prj_benches", name: "bench-map" },
  { ...cloud, project_id: "prj_books", name: "旧书交换会" },
  {
    ...folderOn("dev_desk"),
    project_id: "prj_reading_room",
    name: "reading-room",
    local_display_name: "Reading room",
    dir: "/Users/mara/reading-room",
  },
  { ...cloud, project_id: "prj_garden", name: "school-garden" },
  { ...cloud, project_id: "prj_minutes", name: "minutes-of-the-house-council-2019-to-today" },
  { ...folderOn("dev_shed"), project_id: "prj_weather", name: "weather-log", dir: "/srv/weather" },
  { ...folderOn("dev_laptop"), project_id: "prj_thesis", name: "thesis", dir: "/home/mara/thesis" },
  { ...cloud, project_id: "prj_assistant", name: "Assistant", purpose: "assistant" },
  { ...cloud, project_id: "prj_old", name: "first-try", state: "deleted" },
];

const WEEK = 7 * DAY;

/** Commits of each of the last twelve weeks, oldest first. */
const COMMITS: Readonly<Record<string, readonly number[]>> = {
  prj_seeds: [1, 2, 1, 3, 3, 2, 4, 5, 3, 4, 6, 7],
  prj_tides: [6, 5, 8, 4, 3, 4, 2, 2, 4, 3, 3, 2],
  prj_cookbook: [0, 0, 1, 4, 6, 2, 0, 1, 3, 5, 2, 4],
  prj_choir: [0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 2],
  prj_newsletter: [2, 0, 2, 0, 2, 0, 2, 0, 2, 0, 2, 1],
  prj_benches: [0, 0, 0, 0, 0, 0, 0, 1, 2, 6, 9, 12],
  prj_books: [3, 4, 2, 1, 0, 0, 0, 0, 0, 0, 1, 1],
};

/** Spreads each week's commits evenly over it. */
const commitTimes = (counts: readonly number[], now: number) =>
  counts.flatMap((count, week) =>
    Array.from({ length: count }, (_, commit) => {
      const weekEnd = now - (counts.length - 1 - week) * WEEK;
      return weekEnd - ((commit + 0.5) * WEEK) / count;
    }),
  );

/** Of each project: what is in it before any session begins. */
const busyFiles = () => ({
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
  prj_benches: {
    "benches.csv": "id,lat,lon\n1,59.32,18.07\n",
    "map/index.ts": "const style = (shade: boolean) => ({ colour: grey });\n",
  },
  prj_reading_room: {
    "plans/reading-room.svg": `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 160">
  <rect x="8" y="8" width="224" height="144" fill="#ddd" />
  <rect x="8" y="8" width="224" height="20" fill="#8a6a45" />
  <circle cx="120" cy="96" r="24" fill="#d9a441" />
</svg>
`,
  },
});

export function seedBusyProjects({ projects, clock }: LocalService): void {
  for (const record of PROJECTS) projects.add(mara.user_id, record);
  const project = (id: string) => projects.get(mara.user_id, id);
  for (const [id, counts] of Object.entries(COMMITS)) {
    project(id).commits.push(...commitTimes(counts, clock.wall()));
  }
  project("prj_reading_room").replicas.push("mch_desk");
  project("prj_seeds").replicas.push("mch_desk", "mch_shed");
  for (const [id, contents] of Object.entries(busyFiles())) {
    for (const [path, content] of Object.entries(contents)) project(id).files.write(path, content);
  }
}
