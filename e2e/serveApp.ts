import { readFile } from "node:fs/promises";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join, normalize } from "node:path";
import { unescape as unescapeUrl } from "node:querystring";

const BUILT_FOR = "http://127.0.0.1:18787";
/** A page that belongs to the app's origin without starting the app, and names the service. */
export const SERVICE_ADDRESS = "/service-address";
const TYPES: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript; charset=utf-8",
  ".css": "text/css; charset=utf-8",
  ".json": "application/json",
  ".png": "image/png",
  ".ico": "image/x-icon",
  ".ttf": "font/ttf",
};

export type LoginMethod = "browser" | "clerk";
export type RecogniserName = "browser" | "scripted" | "none";

/** The build leaves `EXPO_PUBLIC_LOGIN_METHOD` open; this is what then stands in the bundle. */
const OPEN_LOGIN_METHOD = /\bloginMethod:(\w+)\(void 0\)/;
const OPEN_RECOGNISER = /\brecogniser:(\w+)\(void 0\)/;
const SET_LOCALE = /\be\.setLocale=function\b/;
const TOAST_TIME = /(?<=\.showToast=function.{1,200}?const \w+=)2200\b/;
const NAVIGATOR =
  /Object\.defineProperty\(e,"rootNavigation",(\{enumerable:!0,get:function\(\)\{return \w+\}\})\)/;

/** The build's files, which many journeys of one process have in common. */
const sources = new Map<string, Promise<string | Buffer>>();

function sourceOf(path: string): Promise<string | Buffer> {
  const source = sources.get(path) ?? readFile(path, extname(path) === ".js" ? "utf8" : undefined);
  sources.set(path, source);
  return source;
}

/**
 * Serves the built app on a free port. The build names one address for the local service; `service`
 * takes its place in what is served, so that journeys run side by side, each with a service of its
 * own. In the same way one build serves both ways to sign in and every recogniser, and lets a journey
 * switch the language on screens that have no switch, by the page's `setLocale`, and open screens that
 * no link leads to, by its `navigator_`. Toasts stay longer, since a slow machine may look only after
 * two seconds.
 */
export async function serveApp(
  service: string,
  loginMethod: LoginMethod = "browser",
  recogniser: RecogniserName = "scripted",
  // Whoever tries a build of their own names its folder.
  root = process.env.APP_DIST ?? "dist",
): Promise<{ url: string; close(): void }> {
  const files = new Map<string, Promise<string | Buffer>>();
  const read = async (path: string) => {
    const content = await sourceOf(join(root, path));
    if (typeof content !== "string") return content;
    return content
      .replaceAll(BUILT_FOR, service)
      .replace(OPEN_LOGIN_METHOD, `loginMethod:$1("${loginMethod}")`)
      .replace(OPEN_RECOGNISER, `recogniser:$1("${recogniser}")`)
      .replace(TOAST_TIME, "10000")
      .replace(SET_LOCALE, "e.setLocale=globalThis.setLocale=function")
      .replace(NAVIGATOR, '$&,Object.defineProperty(globalThis,"navigator_",$1)');
  };
  const server = createServer(async (request, response) => {
    const path = normalize(unescapeUrl(new URL(`http://app${request.url}`).pathname));
    if (path === SERVICE_ADDRESS) return response.end(service);
    // Whatever is no file is a page of the app, which finds its screen by the address.
    const file = extname(path) && !path.startsWith("..") ? path : "index.html";
    try {
      const known = files.get(file) ?? read(file);
      files.set(file, known);
      const content = await known;
      response.writeHead(200, {
        "Content-Type": TYPES[extname(file)] ?? "application/octet-stream",
      });
      response.end(content);
    } catch {
      response.writeHead(404).end();
    }
  });
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () => {
      server.close();
      server.closeAllConnections();
    },
  };
}
