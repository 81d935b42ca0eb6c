/*
 * Asks a running local service for preview pages over real HTTP and checks status, type and body.
 * `start` serves the "busy" scenario and hands out helpers that open an address for a port or a
 * file and load it. The tests change files or servers between two loads of one address, which
 * shows that the answer is worked out anew for each request.
 */
import { get } from "node:http";
import { text } from "node:stream/consumers";
import { serveLocally } from "@testing/localService";
import { expect, onTestFinished, test } from "vitest";

async function start() {
  const { service, url, close } = await serveLocally({ scenario: "busy" });
  // Registered at once, so that the server is closed even when an expectation fails later.
  onTestFinished(close);
  const { files } = service.projects.get("usr_mara", "prj_seeds");
  /** Not every resolver knows hosts below "localhost", as browsers do. */
  const load = (address: URL | string, headers = {}) => {
    const { host, port, pathname, search } = new URL(address);
    return new Promise<{ status?: number; type?: string; body: string }>((resolve, reject) => {
      const path = pathname + search;
      get({ host: "127.0.0.1", port, path, headers: { ...headers, Host: host } }, async (reply) =>
        resolve({
          status: reply.statusCode,
          type: reply.headers["content-type"],
          body: await text(reply),
        }),
      ).on("error", reject);
    });
  };
  const openSite = (port: number, path = "/") =>
    service.previews.open(url, { projectId: "prj_seeds", files, port }, path);
  const openFile = (path: string) =>
    service.previews.open(url, { projectId: "prj_seeds", files }, path);
  return { service, url, files, load, openSite, openFile };
}

test("a port shows its folder as it is now, and no page reaches the service or another folder", async () => {
  const { files, load, openSite } = await start();
  const site = openSite(5173);
  expect(await load(site)).toMatchObject({
    status: 200,
    body: expect.stringContaining("search.js"),
  });
  files.write("site/index.html", "<!doctype html><p>changed</p>");
  const changed = await load(site);
  // The page comes with a script put in after its doctype. The s flag lets the dot run over line
  // breaks within it.
  expect(changed.body).toMatch(/^<!doctype html><script>.*<p>changed<\/p>$/s);
  // `new URL(path, site)` drops the query and with it the token, so these requests pass the token
  // check and fail just for want of a file. "%2f" stays encoded on its way and becomes a slash
  // only in the service.
  for (const path of ["/v1/projects", "/local", "/..%2fjars.csv", "/README.md", "/%zz"]) {
    expect(await load(new URL(path, site)), path).toMatchObject({ status: 404 });
  }
  expect(await load(new URL("/?access_token=guess", site))).toMatchObject({ status: 403 });
});

test("a port without a server says so until one listens", async () => {
  const { service, load, openSite } = await start();
  const site = openSite(4000);
  expect(await load(site)).toMatchObject({ status: 502 });
  // The address stays the same: the folder behind a port is looked up at each request, so a server
  // that starts later is found.
  service.previews.serve({ project_id: "prj_seeds", port: 4000, folder: "cards" });
  expect(await load(site)).toMatchObject({ status: 200 });
});

test("a picture is a page in a frame and else a picture", async () => {
  const { load, openFile } = await start();
  const picture = openFile("site/photos/jar-088.png");
  expect(await load(picture)).toMatchObject({ type: "image/png" });
  // Browsers send this header themselves when they fill a frame; here it has to be set by hand.
  const framed = await load(picture, { "Sec-Fetch-Dest": "iframe" });
  expect(framed.type).toContain("text/html");
  expect(framed.body).toContain('<img src="/site/photos/jar-088.png"');
});
