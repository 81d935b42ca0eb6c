import type { ConnectorReturn } from "./connectorOAuth";
import { systemLinks } from "./linkSource";

export const connectorReturn: ConnectorReturn = { client: "desktop", links: systemLinks };
