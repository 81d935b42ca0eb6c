import type { ApiClient } from "@/core/api/apiClient";
import type { ConnectorGrant } from "@/core/contract/connector";

/** The connection through which the user's repositories are reached; null without one. */
export async function githubGrant(api: ApiClient): Promise<ConnectorGrant | null> {
  const { grants } = await api.call("connector.ListGrants");
  const isActive = ({ provider, type, status }: ConnectorGrant) =>
    (provider ?? type) === "github" && status === "active";
  return grants?.find(isActive) ?? null;
}
