import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import { isNotFound } from "@/core/api/errors";
import type { ProjectExport } from "@/core/contract/project";
import { signedInService } from "@/services/services";
import { type ExportStage, exportStage } from "../model/exports";

/** A link works for a minute longer. */
const LINK_LASTS = 14 * 60_000;

export type ExportState = {
  /** Of the export that was started last. */
  operationId?: string;
  /** When that was. The package holds the project as it was then, and its record doesn't tell. */
  startedAt?: number;
  /** What the service last said of it, and when. */
  record?: ProjectExport;
  toldAt: number;
  /** An export is being asked for. */
  starting: boolean;
  downloaded: boolean;
};

const isPacking = (record: ProjectExport) => exportStage(record, 0) === "packing";

type Ports = { api: Pick<ApiClient, "call">; now: () => number };

/** Packs one project. What fails rejects, and changes nothing. */
export class ExportRun {
  readonly store = createStore<ExportState>(() => ({
    toldAt: 0,
    starting: false,
    downloaded: false,
  }));

  constructor(
    private readonly ports: Ports,
    private readonly projectId: string,
  ) {}

  /** A page that opens knows of the export, and asks anew how far it is. */
  async open(): Promise<void> {
    this.store.setState({ record: undefined, downloaded: false });
    await this.refresh();
  }

  async refresh(): Promise<void> {
    const { operationId: operation_id } = this.store.getState();
    if (operation_id === undefined) return;
    const { api, now } = this.ports;
    const counts = () => this.store.getState().operationId === operation_id;
    try {
      const where = { project_id: this.projectId, operation_id };
      const record = await api.call("project.GetProjectExport", where);
      // Polls may overtake each other, and an export that has ended stays so.
      const { record: held } = this.store.getState();
      const isOvertaken = held && !isPacking(held) && isPacking(record);
      if (counts() && !isOvertaken) this.store.setState({ record, toldAt: now() });
    } catch (error) {
      if (!counts()) return;
      if (isNotFound(error)) {
        this.store.setState({ operationId: undefined, record: undefined });
      }
      throw error;
    }
  }

  async start(): Promise<void> {
    if (this.store.getState().starting) return;
    this.store.setState({ starting: true, downloaded: false });
    const { api, now } = this.ports;
    const startedAt = now();
    try {
      const where = { project_id: this.projectId };
      const { operation_id: operationId } = await api.call("project.ExportProject", where);
      this.store.setState({ operationId, startedAt, record: undefined });
    } finally {
      this.store.setState({ starting: false });
    }
    await this.refresh();
  }

  /** The package's address, if there is still one. */
  async download(): Promise<string | undefined> {
    const { now } = this.ports;
    if (now() - this.store.getState().toldAt > LINK_LASTS) await this.refresh();
    const state = this.store.getState();
    if (stageOf(state, now()) !== "ready") return undefined;
    this.store.setState({ downloaded: true });
    return state.record?.download_url;
  }
}

/** An export of which nothing is known yet is on its way. */
export function stageOf({ starting, operationId, record }: ExportState, now: number): ExportStage {
  const isUntold = operationId !== undefined && !record;
  return starting || isUntold ? "packing" : exportStage(record, now);
}

/** One run for each project, for as long as the app runs: an export goes on when its page is left. */
export class ProjectExports {
  private readonly runs = new Map<string, ExportRun>();

  constructor(private readonly ports: Ports) {}

  of(projectId: string): ExportRun {
    const run = this.runs.get(projectId) ?? new ExportRun(this.ports, projectId);
    this.runs.set(projectId, run);
    return run;
  }
}

export const projectExports = signedInService({
  create: ({ api }) => new ProjectExports({ api, now: Date.now }),
});
