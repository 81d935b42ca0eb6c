import type { Project } from "@/core/contract/project";
import { ServiceError } from "../serviceError";

/** A project as the service holds it: its record and what is in it. */
export class ServiceProject {
  /** When each commit was written, in milliseconds since the epoch. */
  readonly commits: number[] = [];
  /** Ids of the machines that hold a copy. */
  readonly replicas: string[] = [];
  /** By path: the attachment that holds a file's bytes. */
  readonly files = new Map<string, string>();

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

  get(ownerId: string, id: string): ServiceProject {
    const project = this.all.find((one) => one.ownerId === ownerId && one.record.project_id === id);
    if (!project || project.record.state === "deleted") throw new ServiceError("NOT_FOUND");
    return project;
  }
}
