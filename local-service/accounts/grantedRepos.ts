import { ServiceError } from "../serviceError";
import type { Holdings } from "./holdings";

/** The repositories that a grant reaches; it must be the user's own, for GitHub, and still good. */
export function grantedRepos({ grants, repos }: Holdings, connectorRef: string): readonly string[] {
  const grant = grants.find(({ connector_ref }) => connector_ref === connectorRef);
  if (grant?.provider !== "github") throw new ServiceError("NOT_FOUND");
  if (grant.status !== "active") throw new ServiceError("FORBIDDEN");
  return repos;
}
