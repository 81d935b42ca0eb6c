/*
 * Takes `processLinks`, so a link that opens a later window is heard too.
 */
import type { ConnectorReturn } from "./connectorOAuth";
import { processLinks } from "./linkSource";

export const connectorReturn: ConnectorReturn = { client: "desktop", links: processLinks };
