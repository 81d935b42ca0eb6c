import { createStore } from "zustand/vanilla";
import { LoadRunner } from "@/common/load/loadRunner";
import type { ApiClient } from "@/core/api/apiClient";
import { type Keyed, keyed, withKey } from "@/core/keyed";
import type { WaitingLoads } from "@/services/waitingLoads";
import { parseTime } from "@/timeline/text/parseTime";

/**
 * Commits a week of the projects shown, by project. Each project is asked for once, whatever the service
 * says, and again only if it couldn't be reached.
 */
export class CommitActivity {
  readonly store = createStore<Keyed<readonly number[]>>(() => keyed());
  private readonly loads = new Map<string, LoadRunner<number[]>>();

  constructor(
    private readonly api: ApiClient,
    private readonly waitingLoads: WaitingLoads,
    private readonly now: () => number = Date.now,
  ) {}

  show(projectIds: readonly string[]): void {
    for (const id of projectIds) {
      if (!this.loads.has(id)) this.load(id);
    }
  }

  /** Those that are still to come are given up, and asked for if they are shown again. */
  close = (): void => {
    for (const load of this.loads.values()) load.drop();
    this.loads.clear();
  };

  private load(projectId: string): void {
    const load = new LoadRunner(async () => {
      const params = { project_id: projectId, page: { limit: 100 } };
      const { commits = [] } = await this.api.call("project.ListCommits", params, {
        background: true,
      });
      return weeklyCounts(
        commits.map((each) => each.authored_at),
        this.now(),
      );
    }, this.waitingLoads);
    load.store.subscribe(({ data = [], loading }) => {
      if (!loading) this.store.setState((held) => withKey(held, projectId, data), true);
    });
    this.loads.set(projectId, load);
    void load.run();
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
