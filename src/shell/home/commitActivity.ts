import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import { type Keyed, keyed, withKey } from "@/core/keyed";
import { parseTime } from "@/timeline/text/parseTime";

/** Commits a week of the projects shown, by project. Each project is asked for once, whatever comes of it. */
export class CommitActivity {
  readonly store = createStore<Keyed<readonly number[]>>(() => keyed());
  private readonly asked = new Set<string>();

  constructor(
    private readonly api: ApiClient,
    private readonly now: () => number = Date.now,
  ) {}

  show(projectIds: readonly string[]): void {
    for (const id of projectIds) {
      if (!this.asked.has(id)) void this.load(id);
    }
  }

  private async load(projectId: string): Promise<void> {
    this.asked.add(projectId);
    const counts = await this.api
      .call("project.ListCommits", { project_id: projectId, page: { limit: 100 } })
      .then(({ commits = [] }) =>
        weeklyCounts(
          commits.map((each) => each.authored_at),
          this.now(),
        ),
      )
      .catch(() => []);
    this.store.setState((held) => withKey(held, projectId, counts), true);
  }
}

const WEEK_MS = 7 * 24 * 60 * 60_000;

/** How many of the times fall in each of the last weeks, oldest first; the last one ends now. */
export function weeklyCounts(times: readonly string[], now: number, weeks = 12): number[] {
  const counts: number[] = Array(weeks).fill(0);
  for (const time of times) {
    const at = parseTime(time);
    if (at === undefined || at > now) continue;
    const slot = weeks - 1 - Math.floor((now - at) / WEEK_MS);
    if (slot >= 0) counts[slot] = (counts[slot] ?? 0) + 1;
  }
  return counts;
}
