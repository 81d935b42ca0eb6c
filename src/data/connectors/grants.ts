import type { ConnectorGrant } from "@/core/contract/connector";

/** The outside service that a grant is for; empty if it names none. */
export const providerOf = ({ provider, type }: ConnectorGrant): string => provider || type || "";
