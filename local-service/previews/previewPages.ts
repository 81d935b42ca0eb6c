/*
 * Answers requests that come in under the host of a preview. The label from the host leads to a
 * door, and the door to a folder of the project in which the asked file is sought. Refusals go in
 * a fixed order: closed (410), unknown token (403), no server on the port (502), no such file
 * (404).
 */
import { unescape as unescapeUrl } from "node:querystring";
import type { Request, Response } from "express";
import { type Serve, sendHtml, sendNote } from "../http/framedPages";
import { escapeHtml } from "../http/page";
import type { LocalService } from "../localService";
import type { ProjectFiles } from "../projects/projectFiles";

/** The pages of previews. */
export function previewPages({ previews }: LocalService): Serve {
  return (label, request, response) => {
    const door = previews.behind(label);
    // False tells the caller that the label belongs to no preview and that nothing has been sent.
    if (!door) return false;
    const closed = door.whyClosed?.();
    // An empty text is a good answer here and means the root of the project, so the check below
    // compares with undefined.
    const folder = previews.folderOf(door);
    // A request without a token goes on, since links within a page don't repeat it. A repeated
    // parameter arrives as a list, which String joins into one text.
    const { access_token: token } = request.query;
    if (closed !== undefined) sendNote(response, 410, closed);
    else if (token !== undefined && !previews.tokens.has(String(token))) {
      sendNote(response, 403, "This token was never given.");
    } else if (folder === undefined) sendNote(response, 502, "Nothing listens on this port.");
    else sendFile(request, response, door.files, folder);
    return true;
  };
}

function sendFile(request: Request, response: Response, files: ProjectFiles, folder: string): void {
  // Decoding comes before splitting, so "%2f" separates parts like a slash. This `unescape`
  // doesn't throw on broken escapes such as "%zz", as decodeURIComponent would.
  const asked = unescapeUrl(request.path).split("/");
  // Empty parts fall away: folder "site" and "/photos/" give "site/photos". A ".." is not resolved
  // but stays part of the name that is looked up.
  const path = [folder, ...asked].filter((part) => part !== "").join("/");
  // The path itself goes first, then the index page of a folder of that name: "site" leads to
  // "site/index.html".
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
    // The picture in this page has the same address, but the browser asks for it as an image and
    // not as a frame, so that request gets the bytes and not this page again.
    sendHtml(response, picturePage(request.originalUrl));
  } else response.type(type).send(content);
}

const PICTURE = /^(png|jpe?g|gif|webp|svg)$/i;

/**
 * The address comes from the request, so it is escaped before it goes into the attribute.
 */
const picturePage = (url: string) => `<!doctype html>
<meta name="viewport" content="width=device-width">
<style>body { display: grid; place-items: center; min-height: 100vh; margin: 0; }
img { max-width: 100%; max-height: 100vh; }</style>
<img src="${escapeHtml(url)}" alt="">`;
