export type NavAction = "allow" | "external" | "block";

/** The scheme and host of a web address, and nothing for any other. */
export function originOf(address: string | undefined): string | undefined {
  const [, scheme, authority] = /^(https?):\/\/([^/?#\s]+)/i.exec(address ?? "") ?? [];
  return scheme && authority && `${scheme}://${authority}`.toLowerCase();
}

/**
 * What becomes of a request of a page from `origin`: it loads, it opens in the system's browser, or
 * nothing happens.
 */
export function navAction(address: string, origin: string | undefined, topFrame = true): NavAction {
  if (/^(about:(blank|srcdoc)|data:|blob:)/i.test(address)) return "allow";
  const isWeb = /^https?:/i.test(address);
  if (!topFrame) return isWeb ? "allow" : "block";
  if (origin !== undefined && originOf(address) === origin) return "allow";
  return isWeb || /^mailto:/i.test(address) ? "external" : "block";
}
