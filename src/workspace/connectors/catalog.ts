/*
 * Loads which connectors exist and which are granted, and answers lookups in that catalogue. When
 * the service has no catalogue, a built-in one with GitHub and Gmail stands in, and entryOf draws
 * on the same list for providers that the loaded catalogue lacks.
 */
import type { ApiClient } from "@/core/api/apiClient";
import { ApiError, isCode } from "@/core/api/errors";
import type { ConnectorEntry, ConnectorGrant } from "@/core/contract/connector";

/** For a service that has no catalogue. */
export const BUILTIN_CATALOG: readonly ConnectorEntry[] = [
  {
    provider: "github",
    name: "GitHub",
    group: "code",
    summary: {
      en: "Repo access, pushing branches and opening PRs",
      zh: "仓库访问、推送分支和创建 PR",
    },
    logo_key: "github",
  },
  {
    provider: "gmail",
    name: "Gmail",
    group: "mail",
    summary: { en: "Read and send email", zh: "读取和发送邮件" },
    logo_key: "gmail",
  },
];

export type LoadedConnectors = {
  catalog: readonly ConnectorEntry[];
  grants: readonly ConnectorGrant[];
};

export async function loadConnectors(api: ApiClient): Promise<LoadedConnectors> {
  // Both requests run side by side. A failure to list the grants fails the whole load, as showing
  // no grants would pass connected accounts off as unconnected.
  const [catalog, grants] = await Promise.all([
    api.call("connector.ListConnectorCatalog").then(
      ({ entries = [] }) => entries,
      (error) => {
        if (catalogMissing(error)) return BUILTIN_CATALOG;
        // Other failures, such as a lost connection, must not look like a service with only two
        // connectors.
        throw error;
      },
    ),
    api.call("connector.ListGrants").then((reply) => reply.grants ?? []),
  ]);
  return { catalog, grants };
}

/** The service has no catalogue at all, which isn't an empty one. */
export function catalogMissing(error: unknown): boolean {
  if (isCode(error, "NOT_IMPLEMENTED") || isCode(error, "NOT_FOUND")) return true;
  return error instanceof ApiError && (error.status === 404 || error.status === 501);
}

export function entryOf(
  catalog: readonly ConnectorEntry[] | undefined,
  provider: string,
): ConnectorEntry {
  // Looks in the given catalogue first, then in the built-in one, and finally makes up an app
  // entry named after the provider, so callers need no check for undefined.
  const isIts = (entry: ConnectorEntry) => entry.provider === provider;
  return (
    catalog?.find(isIts) ??
    BUILTIN_CATALOG.find(isIts) ?? { provider, name: provider, group: "app" }
  );
}

/** In catalogue order; a group that this client doesn't know counts as an app. */
export function groupCatalog(entries: readonly ConnectorEntry[]) {
  // The exact complement of the two filters below, so each entry lands in one group only: "crm"
  // would become an app.
  const isApp = ({ group }: ConnectorEntry) => group !== "code" && group !== "mail";
  return {
    code: entries.filter(({ group }) => group === "code"),
    mail: entries.filter(({ group }) => group === "mail"),
    app: entries.filter(isApp),
  };
}
