/*
 * Keeps projects in memory, each beside the id of its owner. Both ways of reading go through the
 * owner, so a project of somebody else looks like one that doesn't exist.
 */
import { ServiceError } from "./serviceError";

/** A project's record; screens read more of it than the service itself does. */
export type Project = {
  project_id: string;
  name: string;
  state: string;
  [field: string]: unknown;
};

export class Projects {
  private readonly entries: { ownerId: string; project: Project }[] = [];

  add(ownerId: string, project: Project): void {
    this.entries.push({ ownerId, project });
  }

  /**
   * Deleted projects are still in this list; `get` is what refuses them.
   */
  ownedBy(ownerId: string): Project[] {
    return this.entries.filter((entry) => entry.ownerId === ownerId).map((entry) => entry.project);
  }

  get(ownerId: string, id: string): Project {
    const project = this.ownedBy(ownerId).find(({ project_id }) => project_id === id);
    if (!project || project.state === "deleted") throw new ServiceError("NOT_FOUND");
    return project;
  }
}
