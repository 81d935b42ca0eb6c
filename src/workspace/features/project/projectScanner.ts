import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import type { ProjectScan } from "@/core/contract/machine";

export type ScannerState = {
  scan?: ProjectScan;
  /** A scan is being asked for. */
  asking: boolean;
  /** The folders of this scan that were sent for import. */
  sent: ReadonlySet<string>;
};

const NOTHING: ScannerState = { asking: false, sent: new Set() };

/** Has a machine look for project folders, and imports them. What fails rejects, and changes nothing. */
export class ProjectScanner {
  readonly store = createStore<ScannerState>(() => NOTHING);
  /** Rises with each request and each change of machine. */
  private generation = 0;
  private readonly sending = new Set<string>();

  constructor(private readonly api: Pick<ApiClient, "call">) {}

  /** For another machine. What is still under way for the last one no longer counts. */
  reset(): void {
    this.generation += 1;
    this.store.setState(NOTHING);
  }

  async start(workspace_id: string, machine_id: string): Promise<void> {
    if (this.store.getState().asking) return;
    this.generation += 1;
    const began = this.generation;
    this.store.setState({ asking: true, sent: NOTHING.sent });
    try {
      const scan = await this.api.call("machine.RequestProjectScan", { workspace_id, machine_id });
      if (began === this.generation) this.store.setState({ scan, asking: false });
    } catch (error) {
      if (began !== this.generation) return;
      this.store.setState({ asking: false });
      throw error;
    }
  }

  /** Asks how far the scan is. */
  async poll(): Promise<void> {
    const { scan, asking } = this.store.getState();
    if (!scan || asking) return;
    const began = this.generation;
    try {
      const next = await this.api.call("machine.GetProjectScan", { scan_id: scan.scan_id });
      // Polls may overtake each other, and a scan that has ended stays so.
      const isOpen = this.store.getState().scan?.status === "pending";
      if (began === this.generation && isOpen) this.store.setState({ scan: next });
    } catch (error) {
      if (began === this.generation) throw error;
    }
  }

  /** Gives how many folders were sent: none that is on its way already. */
  async import(wanted: readonly string[]): Promise<number> {
    const { scan } = this.store.getState();
    const paths = wanted.filter((path) => !this.sending.has(path));
    if (!scan || paths.length === 0) return 0;
    for (const path of paths) this.sending.add(path);
    try {
      await this.api.call("machine.RequestProjectImport", { scan_id: scan.scan_id, paths });
    } finally {
      for (const path of paths) this.sending.delete(path);
    }
    this.store.setState((state) =>
      state.scan?.scan_id === scan.scan_id ? { sent: new Set([...state.sent, ...paths]) } : state,
    );
    return paths.length;
  }
}
