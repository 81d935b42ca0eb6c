import type { Request, RequestHandler, Response } from "express";
import type { LocalService } from "../localService";
import { frameScript } from "./frameScript";
import { escapeHtml, page } from "./page";
import { meetTrouble, ProvokedFailure } from "./provoked";

const HOST = /^([\w-]+)\.localhost$/;

/** Only the app may put these pages into a frame. In a wide window it lies in a frame itself. */
const FRAMED_BY_APP = "frame-ancestors http://127.0.0.1:* http://localhost:*";

/** Serves what stands behind a host of its own, or leaves the host to others by saying false. */
export type Serve = (label: string, request: Request, response: Response) => boolean;

/**
 * The pages that the app shows in a frame. They come before everything else of the service: a
 * request for one of their hosts never reaches the rest.
 */
export function framedPages(service: LocalService, servers: readonly Serve[]): RequestHandler {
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
    if (failure?.cut) response.destroy();
    else if (failure) sendNote(response, failure.status, "This page fails on demand.");
    else if (!servers.some((serve) => serve(label, request, response))) {
      sendNote(response, 404, "This page has ended.");
    }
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

export function sendNote(response: Response, status: number, text: string): void {
  response.status(status);
  sendHtml(response, page("en", String(status), `<p>${escapeHtml(text)}</p>`));
}

/** The script comes before the page's own, but after the doctype, without which old rules would apply. */
export function sendHtml(response: Response, html: string): void {
  const doctype = /^\s*<!doctype[^>]*>/i.exec(html)?.[0] ?? "";
  const script = frameScript(response.statusCode);
  response.type("html").send(doctype + script + html.slice(doctype.length));
}
