import { readFile } from "node:fs/promises";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join, normalize } from "node:path";
import { unescape as unescapeUrl } from "node:querystring";

/** A page that belongs to the app's origin without starting the app, and names the service. */
export const SERVICE_ADDRESS = "/service-address.txt";
const TYPES: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript; charset=utf-8",
  ".css": "text/css; charset=utf-8",
  ".json": "application/json",
  ".txt": "text/plain",
  ".png": "image/png",
  ".ico": "image/x-icon",
  ".ttf": "font/ttf",
};

/** A slow machine may look only after the two seconds that a toast stays for users. */
export const TOAST_MS = 10_000;

export type LoginMethod = "browser" | "clerk";
export type RecogniserName = "browser" | "scripted" | "none";

/** The build's files, which many journeys of one process have in common. */
const sources = new Map<string, Promise<string | Buffer>>();

function sourceOf(path: string): Promise<string | Buffer> {
  const source = sources.get(path) ?? readFile(path, extname(path) === ".js" ? "utf8" : undefined);
  sources.set(path, source);
  return source;
}

/**
 * Serves the built app on a free port, with some places of its main file changed. The build names one
 * address for the local service; `service` takes its place, so that journeys run side by side, each
 * with a service of its own. In the same way one build serves both ways to sign in and every
 * recogniser.
 */
export async function serveApp(
  service: string,
  loginMethod: LoginMethod = "browser",
  recogniser: RecogniserName = "scripted",
): Promise<Served> {
  // Whoever tries a build of their own names its folder.
  const root = process.env.APP_DIST ?? "dist";
  const page = String(await sourceOf(join(root, "index.html")));
  const mainFile = /<script src="([^"]+)"/.exec(page)?.[1];
  if (!mainFile) throw new Error(`The page in ${root} starts no script.`);
  const main = changed(String(await sourceOf(join(root, mainFile))), {
    "the service's address": [/http:\/\/127\.0\.0\.1:18787/g, service],
    // The build leaves the settings of these two open.
    "the login method": [/\bloginMethod:(\w+)\(void 0\)/, `loginMethod:$1("${loginMethod}")`],
    "the recogniser": [/\brecogniser:(\w+)\(void 0\)/, `recogniser:$1("${recogniser}")`],
    "how long a toast stays": [
      /(?<=\.showToast=function.{1,200}?const \w+=)2200\b/,
      String(TOAST_MS),
    ],
    // For screens that have no switch of the language …
    setLocale: [/\be\.setLocale=function\b/, "e.setLocale=globalThis.setLocale=function"],
    // … and those that no link leads to.
    rootNavigation: [
      /Object\.defineProperty\(e,"rootNavigation",(\{enumerable:!0,get:function\(\)\{return \w+\}\})\)/,
      '$&,Object.defineProperty(globalThis,"navigator_",$1)',
    ],
  });
  return serveBuild(root, { [mainFile]: main, [SERVICE_ADDRESS]: service });
}

/** Each change is a place in the minified code and what takes its place, under the name of what stands there. */
function changed(code: string, changes: Record<string, [RegExp, string]>): string {
  return Object.entries(changes).reduce((text, [name, [place, replacement]]) => {
    if (text.search(place) >= 0) return text.replace(place, replacement);
    throw new Error(
      `The built app's main file has no place for “${name}” that looks like ${place}. After a change of the app or its tools, adapt the pattern in e2e/serveApp.ts.`,
    );
  }, code);
}

export type Served = { url: string; close(): void };

/** Serves the files of a build, with others in the place of some or beside them. */
export async function serveBuild(
  root: string,
  others: Readonly<Record<string, string>> = {},
): Promise<Served> {
  const server = createServer(async (request, response) => {
    const path = normalize(unescapeUrl(new URL(`http://app${request.url}`).pathname));
    // Whatever is no file is a page of the app, which finds its screen by the address.
    const file = extname(path) && !path.startsWith("..") ? path : "index.html";
    try {
      const content = others[file] ?? (await sourceOf(join(root, file)));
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
