import type { ApiClient } from "@/core/api/apiClient";

/** An outside account that the user has connected. */
export type ConnectorGrant = {
  connector_ref: string;
  /** Older grants name their provider as `type`. */
  provider?: string;
  type?: string;
  status?: string;
};

/** The connection through which the user's repositories are reached; null without one. */
export async function githubGrant(api: ApiClient): Promise<ConnectorGrant | null> {
  const { grants } = await api.call<{ grants?: readonly ConnectorGrant[] }>("connector.ListGrants");
  const isActive = ({ provider, type, status }: ConnectorGrant) =>
    (provider ?? type) === "github" && status === "active";
  return grants?.find(isActive) ?? null;
}
