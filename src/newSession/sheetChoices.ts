import { createStore, type StoreApi } from "zustand/vanilla";
import { LoadRunner } from "@/common/load/loadRunner";
import type { Machine } from "@/core/contract/machine";
import type { ShellFeed } from "@/data/feed/shellFeed";
import type { ProjectInTheMaking } from "@/data/projects/useProjectCreate";
import { DEFAULT_NEW_SESSION_DRAFT } from "@/services/remembered/newSessionDraft";
import type { Services } from "@/services/services";
import { draftPrefWrites } from "./model/rememberedModel";
import { devicesOpen } from "./place/placementContext";
import { type PickResult, pickFolder, pickHost } from "./place/shellChoice";
import { type SheetPlan, type SheetState, sheetPlan } from "./sheetPlan";

export type SheetEntry = Pick<SheetState, "entryProjectId" | "execMachineId">;

type Ports = Pick<Services, "newSessionDraft" | "newSessionPrefs"> & {
  feed: ShellFeed;
  userId: string | null;
};

/** Place and model of one sheet: loads what they depend on, takes the user's picks and remembers them. */
export class SheetChoices {
  readonly store: StoreApi<SheetState>;
  /** From a press on the model chip until the sheet is back: the draft's changes are remembered. */
  private choosingModel = false;
  private readonly modelLoads = new Map<string, Promise<void>>();
  private machinesLoad?: {
    workspaceId?: string;
    load: LoadRunner<readonly Machine[]>;
    done: Promise<void>;
  };
  private prefsRead?: Promise<void>;
  private replicasOf?: string;
  private readonly lastChoice: LoadRunner<SheetState["last"]>;
  private readonly lookUps: { drop(): void }[] = [];

  constructor(
    private readonly ports: Ports,
    entry: SheetEntry,
  ) {
    this.store = createStore<SheetState>(() => ({ ...entry, choices: {} }));
    this.lastChoice = this.lookUp(ports.feed.lastChoice, (last) => {
      if (last) this.store.setState({ last });
    });
  }

  /** Begins to load and to listen. Returns a function that stops it. */
  open = (): (() => void) => {
    const { feed, newSessionDraft, newSessionPrefs, userId } = this.ports;
    const stops = [
      this.store.subscribe(this.loadMissing),
      feed.store.subscribe(this.loadMissing),
      newSessionDraft.store.subscribe((draft) => {
        // A sign-out sets the draft back, which is no choice.
        const chosen = this.choosingModel && draft !== DEFAULT_NEW_SESSION_DRAFT;
        if (chosen) {
          void newSessionPrefs.write(userId, draftPrefWrites(draft));
          this.forgetModels(draft.harness);
        }
        this.loadMissing();
      }),
    ];
    if (userId) {
      stops.push(newSessionPrefs.subscribe(userId, (prefs) => this.store.setState({ prefs })));
    }
    this.prefsRead = newSessionPrefs.read(userId).then((prefs) => this.store.setState({ prefs }));
    void this.askLastChoice();
    this.loadMissing();
    return () => {
      for (const stop of stops) stop();
      for (const load of this.lookUps) load.drop();
      // A message that is on its way goes on without the sheet, and asks for them again.
      this.modelLoads.clear();
    };
  };

  plan = (): SheetPlan => {
    const { feed, newSessionDraft } = this.ports;
    return sheetPlan(this.store.getState(), feed.store.getState(), newSessionDraft.get());
  };

  /** The plan once the loads that could still change it have ended. */
  async settledPlan(): Promise<SheetPlan> {
    const { feed } = this.ports;
    await Promise.all([this.prefsRead, feed.store.getState().loaded || feed.again()]);
    // A list may rule out a choice, and another one stands behind that.
    for (let { pending } = this.plan(); pending; { pending } = this.plan()) {
      await this.loadModels(pending);
    }
    if (!this.store.getState().machines) await this.machinesLoad?.done;
    return this.plan();
  }

  /** It may have changed on another device meanwhile. After a failure the known one stays. */
  askLastChoice = (): Promise<void> => this.lastChoice.run();

  /** A device may be back. */
  askMachines = (): void => this.machinesLoad?.load.again();

  chooseModel = (): void => {
    this.choosingModel = true;
  };

  /** Called when the sheet regains the focus. */
  returned = (): void => {
    this.choosingModel = false;
    void this.askLastChoice();
  };

  pickHost = (host: string): void => {
    const { ctx, sel } = this.plan();
    this.take(pickHost(ctx, sel, this.store.getState().picked, host));
  };

  /** Picks the project once it has been made, unless another one was picked by then. */
  pickNewProject = async (making: ProjectInTheMaking): Promise<void> => {
    this.store.setState({ making });
    const project = await making;
    if (this.store.getState().making !== making) return;
    if (project) this.pickProject(project.project_id);
    else this.store.setState({ making: undefined });
  };

  /** A project that was made a moment ago is in the feed by now, and so in the plan. */
  pickProject = (projectId: string | null): void => {
    this.store.setState({ making: undefined });
    const { ctx, sel } = this.plan();
    const { picked, prefs } = this.store.getState();
    this.take(pickFolder(ctx, sel, picked, projectId, prefs?.host));
  };

  private take(result: PickResult): void {
    if (!result) return;
    this.store.setState({ picked: result.picked });
    void this.ports.newSessionPrefs.write(this.ports.userId, result.writes);
  }

  private readonly loadMissing = (): void => {
    const { ctx, sel, pending, shown } = this.plan();
    if (pending) void this.loadModels(pending);
    if (shown) void this.loadModels(shown.harness);
    if (!devicesOpen(ctx)) return;
    this.loadMachines(this.ports.feed.store.getState().me?.workspace_id);
    if (sel.projectId && sel.projectId !== this.replicasOf) this.loadReplicas(sel.projectId);
  };

  private readonly loadModels = (harness: string): Promise<void> => {
    const load =
      this.modelLoads.get(harness) ??
      this.lookUp(
        () => this.ports.feed.modelChoices(harness),
        (found) =>
          this.store.setState(({ choices }) => ({
            choices: { ...choices, [harness]: found ?? null },
          })),
      ).run();
    this.modelLoads.set(harness, load);
    return load;
  };

  /** The list from before a choice may lack what was chosen from a newer one. */
  private forgetModels(harness: string): void {
    this.modelLoads.delete(harness);
    const { [harness]: _, ...choices } = this.store.getState().choices;
    this.store.setState({ choices });
  }

  private loadMachines(workspaceId?: string): void {
    if (this.machinesLoad && this.machinesLoad.workspaceId === workspaceId) return;
    const load = this.lookUp(
      () => this.ports.feed.machines(workspaceId),
      (machines) => {
        if (this.machinesLoad?.load === load) this.store.setState({ machines: machines ?? null });
      },
    );
    this.machinesLoad = { workspaceId, load, done: load.run() };
  }

  private loadReplicas(projectId: string): void {
    this.replicasOf = projectId;
    const load = this.lookUp(
      () => this.ports.feed.replicaMachines(projectId),
      (ids) => {
        if (this.replicasOf === projectId) this.store.setState({ replicas: { projectId, ids } });
      },
    );
    void load.run();
  }

  /** Hands over what a load brings, and nothing if it failed; a later try may bring it still. */
  private lookUp<T>(load: () => Promise<T>, take: (found: T | undefined) => void): LoadRunner<T> {
    const runner = new LoadRunner(load, this.ports.feed.services.waitingLoads);
    runner.store.subscribe(({ data, loading }) => {
      if (!loading) take(data);
    });
    this.lookUps.push(runner);
    return runner;
  }
}
