/*
 * Lets the app list the ports of a project and open previews of its sites and files, on top of the
 * state in `Previews`. Each operation first fetches the project for the calling user, then turns
 * it into a door and the door into an address. Changes of ports go the other way: once `start` has
 * run, each served port is told to the project's owner through the hub.
 */
import { randomUUID } from "node:crypto";
import { defineOperations } from "../operation";
import { invalid, optionalText, requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { Previews } from "./previews";

const operations = defineOperations({
  "preview.ListPorts": ({ previews, projects, plan }, { user_id }, params) => {
    const { record } = projects.get(user_id, requiredText(params, "project_id"));
    // An account whose plan has no environment, or one without a state, counts as running.
    const { state = "running" } = plan.of(user_id).environment ?? {};
    if (state !== "running") throw new ServiceError("ENV_NOT_READY", { reason: state });
    const own = previews.portsOf(record.project_id);
    // The answer has one of two shapes, `previews` or `ports`, never both. The second adds a
    // protocol to each port and puts a database in front that is no preview.
    if (!previews.listsAllPorts) return { previews: own };
    const sites = own.map((port) => ({ ...port, protocol: "http" }));
    return { ports: [{ port: 5432, process: "postgres", protocol: "tcp" }, ...sites] };
  },

  /** Also for a port on which nothing listens: the page says so. */
  "preview.OpenSite": ({ previews, projects }, { user_id }, params, { origin }) => {
    const { record, files } = projects.get(user_id, requiredText(params, "project_id"));
    const port = wholeNumber(params, "port", 0, 1);
    if (port === 0) throw invalid(params, "port");
    const door = { projectId: record.project_id, files, port };
    const url = previews.open(origin, door, optionalText(params, "path") ?? "/");
    // No address may show it, so it is there to be left out.
    const token = randomUUID();
    // The token has to be in this set before the address is used, because the page handler refuses
    // tokens that it doesn't find there.
    previews.tokens.add(token);
    url.searchParams.set("access_token", token);
    return { url: url.href, tunnel_state: previews.tunnels };
  },

  "preview.OpenFile": ({ previews, projects }, { user_id }, params, { origin }) => {
    const { record, files } = projects.get(user_id, requiredText(params, "project_id"));
    const path = requiredText(params, "path");
    // The content isn't used. Reading comes before opening, so that a read that throws leaves no
    // door behind.
    files.read(path);
    // Without a port the door shows the project's root, and the files of one project share one
    // host.
    const door = { projectId: record.project_id, files };
    return { url: previews.open(origin, door, path).href };
  },
});

export const previewsSubject: Subject<{ previews: Previews }> = {
  create: () => ({ previews: new Previews() }),
  operations,
  seed: {
    // Both servers belong to one session and differ in port, name and folder; port 5173 shows
    // "site".
    busy({ previews }) {
      const server = { project_id: "prj_seeds", session_id: "ses_seeds", process: "serve" };
      previews.serve({ ...server, port: 5173, name: "Catalogue", folder: "site" });
      previews.serve({ ...server, port: 6006, name: "Colour cards", folder: "cards" });
    },
  },
  start({ previews, projects, hub }) {
    // Until this is set, a change of ports is told to nobody. The message carries the whole list
    // and not just what changed.
    previews.onChange = (project_id) => {
      const payload = { project_id, ports: previews.portsOf(project_id) };
      hub.tellUser(projects.ownerOf(project_id), "preview.ports_changed", payload);
    };
  },
  troubles: {
    listsAllPorts({ previews }, wanted: boolean) {
      previews.listsAllPorts = wanted;
    },
    tunnels({ previews }, state: Previews["tunnels"]) {
      previews.tunnels = state;
    },
  },
};
