import type { ProjectShare } from "@/core/contract/preview";
import type { ServiceClock } from "../clock";
import { ServiceError } from "../serviceError";

type Owned = { ownerId: string; projectId: string; record: ProjectShare };

/**
 * The links to sites that users have shared. A record keeps the status "active" when its time is over;
 * its link leads nowhere by then.
 */
export class Shares {
  private all: readonly Owned[] = [];

  constructor(private readonly clock: ServiceClock) {}

  add(ownerId: string, projectId: string, record: ProjectShare): ProjectShare {
    this.all = [{ ownerId, projectId, record }, ...this.all];
    return record;
  }

  /** The latest first. */
  of(projectId: string): ProjectShare[] {
    return this.all.filter((one) => one.projectId === projectId).map(({ record }) => record);
  }

  revoke(ownerId: string, id: string): ProjectShare {
    const found = this.all.find(
      (one) => one.ownerId === ownerId && one.record.share_id === id,
    )?.record;
    if (!found) throw new ServiceError("NOT_FOUND");
    return Object.assign(found, { status: "revoked" });
  }

  /** Why a share's link leads nowhere, if it doesn't. */
  whyClosed({ status, expires_at = "" }: ProjectShare): string | undefined {
    if (status !== "active") return `This link is ${status}.`;
    return Date.parse(expires_at) <= this.clock.wall() ? "This link has expired." : undefined;
  }
}
