import { createHash } from "node:crypto";
import type { Commit, Project } from "@/core/contract/project";
import { isoTime } from "../clock";
import { ServiceError } from "../serviceError";
import { ProjectFiles } from "./projectFiles";

/** A project as the service holds it: its record and what is in it. */
export class ServiceProject {
  readonly commits: Commit[] = [];
  /** Ids of the machines that hold a copy. */
  readonly replicas: string[] = [];
  readonly files = new ProjectFiles();

  constructor(
    readonly ownerId: string,
    private fields: Project,
  ) {}

  get record(): Project {
    return this.fields;
  }

  change(fields: Partial<Project>): void {
    this.fields = { ...this.fields, ...fields };
  }

  /** `at` is in milliseconds since the epoch. */
  commit(title: string, author_name: string, at: number): void {
    const authored_at = isoTime(at);
    const facts = [this.fields.project_id, this.commits.length, title, author_name, authored_at];
    const sha = createHash("sha1").update(facts.join("\n")).digest("hex");
    this.commits.push({ sha, title, author_name, authored_at });
  }
}

export class Projects {
  private readonly all: ServiceProject[] = [];

  add(ownerId: string, record: Project): ServiceProject {
    const project = new ServiceProject(ownerId, record);
    this.all.push(project);
    return project;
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
