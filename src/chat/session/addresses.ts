/** Addresses of the dev servers on the session's computer, which the phone reaches through tunnels. */

const LOCAL_HOST = "(?:localhost|127\\.0\\.0\\.1|0\\.0\\.0\\.0|\\[::1\\])";
const LOCAL_ENTRY = new RegExp(`^${LOCAL_HOST}(?::\\d+)?(?:/|$)`, "i");
const LOCAL_ADDRESS = new RegExp(
  `^(https?)://${LOCAL_HOST}(?::(\\d+))?(?=[/?#]|$)([^?#]*)(.*)`,
  "i",
);

/** A colon before a digit ends a host name, not a scheme. */
const SCHEME = /^[a-z][a-z\d+.-]*:(?!\d)/i;
const WEB = /^https?:\/\//i;

export type Entry = { url: string } | { err: true } | undefined;

/** What the user typed as an address; nothing for an empty entry. */
export function normAddress(text = ""): Entry {
  const typed = text.trim();
  if (typed === "") return undefined;
  const entry = /^\d{2,5}$/.test(typed) ? `localhost:${typed}` : typed;
  const isLocal = LOCAL_ENTRY.test(entry);
  if (!isLocal && SCHEME.test(entry) && !WEB.test(entry)) return { err: true };
  const address = WEB.test(entry) ? entry : `${isLocal ? "http" : "https"}://${entry}`;
  const [, scheme = "", authority, rest] = /^(https?):\/\/([^/?#\s]+)(\S*)$/i.exec(address) ?? [];
  if (!authority) return { err: true };
  return { url: `${scheme.toLowerCase()}://${authority}${rest || "/"}` };
}

/** What an address names on the session's computer; `rest` is its query and fragment. */
export type LocalTarget = { port: number; path: string; rest: string };

/** Nothing for other hosts. */
export function localTarget(address: string | undefined): LocalTarget | undefined {
  const [found, scheme = "", port, path, rest = ""] = LOCAL_ADDRESS.exec(address ?? "") ?? [];
  if (found === undefined) return undefined;
  const standard = scheme.toLowerCase() === "https" ? 443 : 80;
  return { port: port ? Number(port) : standard, path: path || "/", rest };
}

/** The local address under which a tunnel's page is shown. What opens the tunnel stays out of it. */
export function logicalUrl(address: string, port: number): string {
  const [, path, query = "", fragment = ""] =
    /^https?:\/\/[^/?#]+([^?#]*)(?:\?([^#]*))?(#.*)?/i.exec(address) ?? [];
  const shown = query
    .split("&")
    .filter((part) => part !== "" && !/token/i.test(part.split("=")[0] ?? ""))
    .join("&");
  const place = /token/i.test(fragment) ? "" : fragment;
  return `http://localhost:${port}${path || "/"}${shown && `?${shown}`}${place}`;
}

export const portAddress = (port: number): string => `http://localhost:${port}/`;
