/** What an outside account came back with after the user allowed, or refused, the connection. */
export type ConnectorCallback = {
  provider: string;
  status: "connected" | "pending" | "error";
  /** Completes a pending connection. */
  finish?: string;
  reason?: string;
};

export type ConnectorOAuthPort = {
  /** The client name to send when a connection is started. */
  client: "desktop";
  onCallback(listener: (callback: ConnectorCallback) => void): () => void;
};

/** Never calls back: no screen starts a connection yet. */
export const silentConnectorOAuth: ConnectorOAuthPort = {
  client: "desktop",
  onCallback: () => () => {},
};

/** Whether a link is the way back from connecting an outside account: those never open a screen. */
export function isConnectorOAuthUrl(url: string, scheme: string): boolean {
  const link = url.trim();
  const colon = link.indexOf(":");
  if (link.slice(0, colon).toLowerCase() !== scheme.toLowerCase()) return false;
  return /^\/*oauth(?:[/?#]|$)/.test(link.slice(colon + 1));
}
