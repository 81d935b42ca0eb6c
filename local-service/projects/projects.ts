import type { Project } from "@/core/contract/project";
import { ServiceError } from "../serviceError";
import { ProjectFiles } from "./projectFiles";

/** A project as the service holds it: its record and what is in it. */
export class ServiceProject {
  /** When each commit was written, in milliseconds since the epoch. */
  readonly commits: number[] = [];
  /** Ids of the machines that hold a copy. */
  readonly replicas: string[] = [];
  readonly files = new ProjectFiles();

  constructor(
    readonly ownerId: string,
    readonly record: Project,
  ) {}
}

export class Projects {
  private readonly all: ServiceProject[] = [];

  add(ownerId: string, record: Project): void {
    this.all.push(new ServiceProject(ownerId, record));
  }

  /** Deleted ones too, as the service lists them. */
  ownedBy(ownerId: string): Project[] {
    return this.all.filter((project) => project.ownerId === ownerId).map(({ record }) => record);
  }

  ownerOf(id: string): string {
    return this.all.find(({ record }) => record.project_id === id)?.ownerId ?? "";
  }

  /** Another user's project is as good as none. */
  find(ownerId: string, id: string | undefined): ServiceProject | undefined {
    const project = this.all.find((one) => one.ownerId === ownerId && one.record.project_id === id);
    return project?.record.state === "deleted" ? undefined : project;
  }

  get(ownerId: string, id: string): ServiceProject {
    const project = this.find(ownerId, id);
    if (!project) throw new ServiceError("NOT_FOUND");
    return project;
  }
}
