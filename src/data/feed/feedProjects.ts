import type { ApiClient } from "@/core/api/apiClient";
import type { Project } from "@/core/contract/project";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import { sameData } from "@/timeline/rows/sameData";

type Projects = readonly Project[];

/**
 * The feed's projects. The realtime client follows exactly those that are listed, so live events
 * come also for their sessions that no screen has open.
 */
export class FeedProjects {
  /** The same object while nothing in it changes. */
  list: Projects = [];
  /** When the request for the list began whose reply is the latest, or still to come. */
  private askedAt = Number.NEGATIVE_INFINITY;
  private underWay?: Promise<void>;
  private next?: Promise<void>;
  /** What `put` has brought since then: the reply may not know of it yet. */
  private brought: Projects = [];
  private disposed = false;

  constructor(
    private readonly api: ApiClient,
    private readonly realtime: RealtimeClient,
    /** Wall-clock milliseconds, which also pass while the device sleeps. */
    private readonly now: () => number,
  ) {}

  /** A list from the future is an old one too: the device's clock was set back. */
  get ageMs(): number {
    return Math.abs(this.now() - this.askedAt);
  }

  /**
   * Fetches the list. One request runs at a time: all who ask meanwhile wait for a second one, as the
   * first may be older than what they heard.
   */
  fetch(): Promise<void> {
    if (this.underWay) {
      this.next ??= this.underWay
        .catch(() => {})
        .then(() => {
          this.next = undefined;
          return this.fetch();
        });
      return this.next;
    }
    this.underWay = this.ask().finally(() => {
      this.underWay = undefined;
    });
    return this.underWay;
  }

  private async ask(): Promise<void> {
    this.askedAt = this.now();
    this.brought = [];
    try {
      const { projects = [] } = await this.api.call("project.ListProjects", {
        page: { limit: 200 },
      });
      if (!this.disposed) this.replace(this.brought.reduceRight(withProject, projects));
    } catch (error) {
      this.askedAt = Number.NEGATIVE_INFINITY;
      throw error;
    }
  }

  /** Replaces a project in its place, or puts a new one first. */
  put(project: Project): void {
    this.brought = withProject(this.brought, project);
    this.replace(withProject(this.list, project));
    this.follow();
  }

  follow(): void {
    this.realtime.subscribeProjects(this.list.map((project) => project.project_id));
  }

  dispose(): void {
    this.disposed = true;
    this.list = [];
    this.follow();
  }

  private replace(projects: Projects): void {
    const held = new Map(this.list.map((project) => [project.project_id, project]));
    const next = projects.map((project) => {
      const before = held.get(project.project_id);
      return before && sameData(before, project) ? before : project;
    });
    const { length } = this.list;
    const isSame = next.length === length && next.every((each, at) => each === this.list[at]);
    if (!isSame) this.list = next;
  }
}

function withProject(projects: Projects, project: Project): Projects {
  const isIt = (other: Project) => other.project_id === project.project_id;
  if (!projects.some(isIt)) return [project, ...projects];
  return projects.map((other) => (isIt(other) ? project : other));
}
