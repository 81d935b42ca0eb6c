import { unescape as unescapeUrl } from "node:querystring";
import type { Request, RequestHandler, Response } from "express";
import { escapeHtml, page } from "../http/page";
import { meetTrouble, ProvokedFailure } from "../http/provoked";
import type { LocalService } from "../localService";
import type { ProjectFiles } from "../projects/projectFiles";
import { frameScript } from "./frameScript";

const HOST = /^([\w-]+)\.localhost$/;

/** Only the app may put these pages into a frame. In a wide window it lies in a frame itself. */
const FRAMED_BY_APP = "frame-ancestors http://127.0.0.1:* http://localhost:*";

/**
 * The pages of previews. They come before everything else of the service: a request for one of their
 * hosts never reaches the rest.
 */
export function previewPages(service: LocalService): RequestHandler {
  const { previews } = service;
  return async (request, response, next) => {
    const label = HOST.exec(request.hostname)?.[1];
    if (label === undefined) {
      next();
      return;
    }
    response.set({ "Cache-Control": "no-store", "Content-Security-Policy": FRAMED_BY_APP });
    // What a page loads besides would else take the trouble that was meant for the next page.
    const isPage = /^(document|iframe)?$/.test(request.get("Sec-Fetch-Dest") ?? "");
    const failure = isPage ? await provokedFailure(service) : undefined;
    const door = previews.behind(label);
    const folder = door && previews.folderOf(door);
    if (failure?.cut) response.destroy();
    else if (failure) sendNote(response, failure.status, "This page fails on demand.");
    else if (!door) sendNote(response, 404, "This preview has ended.");
    else if (folder === undefined) sendNote(response, 502, "Nothing listens on this port.");
    else sendFile(request, response, door.files, folder);
  };
}

async function provokedFailure(service: LocalService) {
  try {
    await meetTrouble(service, service.trouble.takeCall("site.Page"));
    return undefined;
  } catch (error) {
    if (error instanceof ProvokedFailure) return error.failure;
    throw error;
  }
}

function sendFile(request: Request, response: Response, files: ProjectFiles, folder: string): void {
  const asked = unescapeUrl(request.path).split("/");
  const path = [folder, ...asked].filter((part) => part !== "").join("/");
  const found = [path, path === "" ? "index.html" : `${path}/index.html`].find((one) =>
    files.has(one),
  );
  if (found === undefined) {
    sendNote(response, 404, `There is no ${request.path} here.`);
    return;
  }
  const type = found.split(".").at(-1) ?? "";
  const content = files.read(found);
  if (/^html?$/.test(type)) sendHtml(response, content.toString());
  // A picture alone in a frame could tell the app nothing.
  else if (request.get("Sec-Fetch-Dest") === "iframe" && PICTURE.test(type)) {
    sendHtml(response, picturePage(request.originalUrl));
  } else response.type(type).send(content);
}

const PICTURE = /^(png|jpe?g|gif|webp|svg)$/i;

const picturePage = (url: string) => `<!doctype html>
<meta name="viewport" content="width=device-width">
<style>body { display: grid; place-items: center; min-height: 100vh; margin: 0; }
img { max-width: 100%; max-height: 100vh; }</style>
<img src="${escapeHtml(url)}" alt="">`;

function sendNote(response: Response, status: number, text: string): void {
  response.status(status);
  sendHtml(response, page("en", String(status), `<p>${escapeHtml(text)}</p>`));
}

/** The script comes before the page's own, but after the doctype, without which old rules would apply. */
function sendHtml(response: Response, html: string): void {
  const doctype = /^\s*<!doctype[^>]*>/i.exec(html)?.[0] ?? "";
  const script = frameScript(response.statusCode);
  response.type("html").send(doctype + script + html.slice(doctype.length));
}
