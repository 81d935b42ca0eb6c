import { type Empty, type Entries, entry, type Open, type Page } from "./entry";
import type { ConnectorAccessStatusValues, ConnectorTypeValues } from "./values/connectors";

/** An outside account that the user has connected. */
export type ConnectorGrant = {
  connector_ref: string;
  provider?: Open<typeof ConnectorTypeValues>;
  /** What older grants call their provider. */
  type?: Open<typeof ConnectorTypeValues>;
  status?: Open<typeof ConnectorAccessStatusValues>;
};

export type GithubRepo = {
  name: string;
  /** As "owner/name". */
  full_name: string;
};

export const connectorCalls = {
  "connector.ListGithubRepos": entry<{
    params: Page & { q?: string };
    reply: { repos?: readonly GithubRepo[]; next_cursor?: string };
  }>(),
  "connector.ListGrants": entry<{ params: Empty; reply: { grants?: readonly ConnectorGrant[] } }>(),
} satisfies Entries;
