import type { ConnectorGrant } from "@/core/contract/connector";

/** The outside service that a grant is for; empty if it names none. */
export const providerOf = ({ provider, type }: ConnectorGrant): string => provider || type || "";

const NAMES = new Map([["github", "GitHub"]]);

/** The first outside service that has to be authorised again, by its name. */
export function connectorNeedingAttention(
  grants: readonly ConnectorGrant[] | undefined,
): string | undefined {
  const grant = grants?.find(({ status }) => status === "needs_reauth" || status === "reauth");
  const provider = grant && providerOf(grant);
  if (!provider) return undefined;
  return (
    NAMES.get(provider) ??
    provider.replace(/-/g, " ").replace(/\b./g, (letter) => letter.toUpperCase())
  );
}
