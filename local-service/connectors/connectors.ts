import type { ConnectorGrant } from "@/core/contract/connector";
import { ServiceError } from "../serviceError";

/** The outside accounts that one user has connected. */
export class Connectors {
  grants: readonly ConnectorGrant[] = [];
  /** What GitHub shows through a grant, as "owner/name". */
  repos: readonly string[] = [];

  /** The grant must be for GitHub and still active. */
  reposThrough(connectorRef: string): readonly string[] {
    const grant = this.grants.find(({ connector_ref }) => connector_ref === connectorRef);
    if (grant?.provider !== "github") throw new ServiceError("NOT_FOUND");
    if (grant.status !== "active") throw new ServiceError("FORBIDDEN");
    return this.repos;
  }
}
