/*
 * Fills the service with one person's projects for the "busy" scenario. The records are put
 * together from shared defaults, then added, and only after that do commits, replicas and files
 * follow, since each of these steps looks its project up by id. The ids in `busyCommits` and
 * `busyFiles` must therefore occur in `PROJECTS` as well.
 */
import type { Project, ProjectSource } from "@/core/contract/project";
import { mara } from "../accounts/people";
import type { LocalService } from "../localService";
import { busyCommits, tellHistory } from "./busyCommits";
import { busyFiles } from "./busyFiles";

const github = (repo: string): ProjectSource[] => [
  { kind: "github", repo_full_name: repo, role: "primary", ref: "main" },
];

/**
 * Spread first into each record, so that the record's own fields win: prj_barrels replaces
 * "published" with "creating". The spread copies just the reference to `sources`, so projects
 * without a source share this one empty list.
 */
const cloud: Partial<Project> = {
  state: "published",
  run_location: "cloud",
  default_branch: "main",
  sources: [],
};

/**
 * Takes the cloud's defaults and turns `run_location` to "local"; the name and `dir` of the folder
 * are left to the record.
 */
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
  {
    ...cloud,
    project_id: "prj_barrels",
    name: "rain-barrels",
    state: "creating",
    sources: github("example/rain-barrels"),
  },
  { ...cloud, project_id: "prj_assistant", name: "Assistant", purpose: "assistant" },
  { ...cloud, project_id: "prj_old", name: "first-try", state: "deleted" },
];

export function seedBusyProjects({ projects, clock }: LocalService): void {
  // The very objects from `PROJECTS` are handed over here, not copies.
  for (const record of PROJECTS) projects.add(mara.user_id, record);
  const project = (id: string) => projects.get(mara.user_id, id);
  for (const [id, history] of Object.entries(busyCommits)) {
    // Commit times count back from the service's own clock, so the history looks equally recent
    // whenever the service starts.
    tellHistory(project(id), history, clock.wall());
  }
  project("prj_reading_room").replicas.push("mch_desk");
  // Replicas are appended, so a second run on the same projects would list them twice.
  project("prj_seeds").replicas.push("mch_desk", "mch_shed");
  for (const [id, contents] of Object.entries(busyFiles())) {
    for (const [path, content] of Object.entries(contents)) project(id).files.write(path, content);
  }
}
