/*
 * Plays the search for project folders on a machine and their import, both finished by a timer on
 * the service's clock. `begin` files a pending record that the timer later completes in place;
 * `get` hands out the stored scan, and `import` takes that scan and makes projects of the chosen
 * paths. Whether a folder is already a project is looked up in `Projects` each time, so nothing
 * about it is kept here.
 */
import type { Machine, ProjectScan, ScannedProject } from "@/core/contract/machine";
import type { ServiceClock } from "../clock";
import type { Projects } from "../projects/projects";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";

/** How long each takes at a human pace. */
const SCANNING_MS = 4000;
const IMPORTING_MS = 3000;

/** What the next scan comes to, other than what lies on the machine. */
export type ScanEnd = Pick<ProjectScan, "status" | "error_reason"> & {
  /** It finds so many folders. */
  folders?: number;
};

type ServiceScan = { ownerId: string; machine: Machine; record: ProjectScan };

/** Searches for project folders on machines, and the imports that follow them. */
export class Scans {
  /** The paths of the folders on each machine's disk, by its id. */
  readonly disks = new Map<string, readonly string[]>();
  nextEnd?: ScanEnd;
  private readonly all = new Map<string, ServiceScan>();

  constructor(
    private readonly clock: ServiceClock,
    private readonly random: Random,
    private readonly projects: Projects,
    private readonly pace: number,
  ) {}

  begin(ownerId: string, machine: Machine): ProjectScan {
    const record: ProjectScan = { scan_id: this.random.id("scn"), status: "pending" };
    const scan = { ownerId, machine, record };
    this.all.set(record.scan_id, scan);
    // The prepared end is taken at the start and cleared, so it belongs to this scan even if
    // another begins before the timer fires.
    const end = this.nextEnd;
    this.nextEnd = undefined;
    // The result is written into the very object that the map holds, which is how a later `get`
    // sees it.
    this.later(SCANNING_MS, () => Object.assign(record, this.result(scan, end)));
    // The caller gets a copy, which still says "pending" after the stored record has changed.
    return { ...record };
  }

  get(ownerId: string, id: string): ServiceScan {
    const scan = this.all.get(id);
    if (!scan || scan.ownerId !== ownerId) throw new ServiceError("NOT_FOUND");
    return scan;
  }

  /** Makes a project of each folder that isn't one by then. */
  import({ ownerId, machine }: ServiceScan, paths: readonly string[]): void {
    this.later(IMPORTING_MS, () => {
      for (const path of paths) {
        // Checked as each folder's turn comes and not when the import was asked for, so two
        // overlapping imports make one project.
        if (this.projectIn(ownerId, machine, path)) continue;
        const project = this.projects.add(ownerId, {
          project_id: this.random.id("prj"),
          name: nameOf(path),
          state: "published",
          run_location: "local",
          local_origin: "folder",
          local_device_id: machine.device_id,
          local_display_name: nameOf(path),
          dir: path,
          sources: [],
        });
        project.replicas.push(machine.machine_id);
      }
    });
  }

  private result({ ownerId, machine }: ServiceScan, end: ScanEnd = {}): Partial<ProjectScan> {
    const { folders, ...failure } = end;
    // An end with a status replaces the whole result. `{ folders: 60 }` has none, so the machine
    // must still be online and able to scan, and box-1 to box-60 are then found.
    if (failure.status) return failure;
    if (machine.status !== "online") return { status: "failed", error_reason: "machine_offline" };
    if (!machine.capabilities?.includes("project_scan")) {
      return { status: "failed", error_reason: "unsupported" };
    }
    const paths =
      folders === undefined
        ? (this.disks.get(machine.machine_id) ?? [])
        : Array.from({ length: folders }, (_, at) => `/Volumes/Archive/projects/box-${at + 1}`);
    return {
      status: "completed",
      projects: paths.map(
        (path): ScannedProject => ({
          path,
          name: nameOf(path),
          imported_project_id: this.projectIn(ownerId, machine, path),
        }),
      ),
    };
  }

  /**
   * The same path on another device is another folder, and a deleted project doesn't count, so its
   * folder can be imported again.
   */
  private projectIn(ownerId: string, { device_id }: Machine, path: string): string | undefined {
    return this.projects
      .ownedBy(ownerId)
      .find(
        ({ dir, local_device_id, state }) =>
          dir === path && local_device_id === device_id && state !== "deleted",
      )?.project_id;
  }

  private later(ms: number, run: () => void): void {
    // A pace of 0.5 would end a scan after 2000 ms instead of 4000.
    this.clock.scheduler.setTimeout(run, ms * this.pace);
  }
}

/**
 * "/Users/mara/bird-table" gives "bird-table"; without a slash `lastIndexOf` is -1, and the whole
 * path is the name.
 */
const nameOf = (path: string) => path.slice(path.lastIndexOf("/") + 1);
