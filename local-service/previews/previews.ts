import { randomUUID } from "node:crypto";
import type { PreviewPort } from "@/core/contract/preview";
import type { ProjectFiles } from "../projects/projectFiles";

/** A dev server that serves a folder of its project. */
export type DevServer = PreviewPort & { project_id: string; folder: string };

/** What a host leads to: a port of a project's computer, or without one the project's files as they lie. */
export type Door = {
  projectId: string;
  files: ProjectFiles;
  port?: number;
  /** For one that doesn't stay open for good. */
  whyClosed?: () => string | undefined;
};

/** The dev servers of all projects, and the hosts under which their pages can be reached. */
export class Previews {
  /** Older services list all ports in place of the previews. */
  listsAllPorts = false;
  /** What tunnels say that are opened from now on. */
  tunnels: "ready" | "preparing" = "ready";
  /** Of all tunnels. A page that is asked for with another one doesn't come. */
  readonly tokens = new Set<string>();
  private readonly servers: DevServer[] = [];
  private readonly doors = new Map<string, Door>();
  /** Hears that a project's ports have changed. */
  onChange = (_projectId: string): void => {};

  /** A port that was served already gets a new server. */
  serve(server: DevServer): void {
    const old = this.servers.findIndex((one) => sameAddress(one, server));
    this.servers.splice(old < 0 ? this.servers.length : old, 1, server);
    this.onChange(server.project_id);
  }

  portsOf(projectId: string): PreviewPort[] {
    const own = this.servers.filter(({ project_id }) => project_id === projectId);
    return own.map(({ folder: _, ...port }) => port);
  }

  /** The folder whose files a host shows; none while nothing listens on its port. */
  folderOf({ projectId, port }: Door): string | undefined {
    if (port === undefined) return "";
    return this.servers.find((one) => sameAddress(one, { project_id: projectId, port }))?.folder;
  }

  /**
   * An address with a host of its own, so that a page can't reach another's storage nor the app's. Its
   * name can't be guessed, and whoever knows it is let in. What is opened again keeps its host.
   */
  open(origin: string, door: Door, path: string): URL {
    const isSame = (open: Door) =>
      open.projectId === door.projectId &&
      open.port === door.port &&
      open.whyClosed === door.whyClosed;
    const known = [...this.doors].find(([, open]) => isSame(open));
    const label = known?.[0] ?? randomUUID();
    this.doors.set(label, door);
    const url = new URL(`http://${label}.localhost:${new URL(origin).port}`);
    url.pathname = path;
    return url;
  }

  behind(label: string): Door | undefined {
    return this.doors.get(label);
  }
}

type Address = Pick<DevServer, "project_id" | "port">;

const sameAddress = (a: Address, b: Address) => a.project_id === b.project_id && a.port === b.port;
