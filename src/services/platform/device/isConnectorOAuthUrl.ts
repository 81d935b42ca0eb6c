/** Whether a link is the way back from connecting an outside account: those never open a screen. */
export function isConnectorOAuthUrl(url: string, scheme: string): boolean {
  const link = url.trim();
  const colon = link.indexOf(":");
  if (link.slice(0, colon).toLowerCase() !== scheme.toLowerCase()) return false;
  return /^\/*oauth(?:[/?#]|$)/.test(link.slice(colon + 1));
}
