import type { ApiClient } from "@/core/api/apiClient";
import type { Project } from "@/core/contract/project";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";

/**
 * The feed's projects. The realtime client follows exactly those that are listed, so live events
 * come also for their sessions that no screen has open.
 */
export class FeedProjects {
  private list: readonly Project[] = [];

  constructor(
    private readonly api: ApiClient,
    private readonly realtime: RealtimeClient,
  ) {}

  /** Changes nothing: they may be wanted only together with other replies. */
  async fetch(): Promise<readonly Project[]> {
    const reply = await this.api.call("project.ListProjects", { page: { limit: 200 } });
    return reply.projects ?? [];
  }

  replace(projects: readonly Project[]): void {
    this.list = projects;
    this.realtime.subscribeProjects(projects.map((project) => project.project_id));
  }

  /** Replaces a project in its place, or puts a new one first. Gives the list that results. */
  put(project: Project): readonly Project[] {
    const at = this.list.findIndex((other) => other.project_id === project.project_id);
    if (at < 0) this.replace([project, ...this.list]);
    else this.list = this.list.map((other, index) => (index === at ? project : other));
    return this.list;
  }

  dispose(): void {
    this.replace([]);
  }
}
