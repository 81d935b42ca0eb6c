import { createStore } from "zustand/vanilla";
import type { pickFiles, pickPhotos } from "@/common/files/pickers";
import { TransferLost } from "@/common/files/transfer";
import { abortable, within } from "@/core/api/abortable";
import type { ApiClient } from "@/core/api/apiClient";
import { isRefusal, RepeatedWrite } from "@/core/api/repeatedWrite";
import type { Project } from "@/core/contract/project";
import type { Scheduler } from "@/core/ports";
import type { ShellFeed } from "@/data/feed/shellFeed";
import type { PickedFile } from "@/services/pickedFile";
import { untilThere } from "@/services/platform/files/arrivals";
import type { WaitingLoads } from "@/services/waitingLoads";
import { type PickedFiles, pickDocs, pickProblem, suggestName } from "./pickRules";
import { runUpload, UploadError, type UploadPorts, type UploadProgress } from "./runUpload";

export type LocalUploadState = {
  /** "pick" until something has been chosen that can be uploaded; then how the last attempt stands. */
  stage: "pick" | "run" | "done" | "fail" | "cancel";
  /** The last choice, what keeps it from being uploaded, and the project's name made from it. */
  picked?: PickedFiles;
  problem?: ReturnType<typeof pickProblem>;
  name: string;
  progress?: UploadProgress;
  /** The attempt has been called off, and ends once the service has answered its last question. */
  ending?: boolean;
  /** Whatever the last attempt or a picker failed with. */
  error?: unknown;
  result?: { uploadId: string; projectId: string };
};

/** Whether an attempt is under way that can still be given up. */
export const canCancelLocal = ({ stage, progress, ending }: LocalUploadState): boolean =>
  stage === "run" && !ending && progress?.step !== 2;

type Ports<Part> = {
  api: ApiClient;
  scheduler: Scheduler;
  workspaceId(): Promise<string>;
  feed: Pick<ShellFeed, "putProject" | "refresh">;
  randomId(): string;
  pickFiles: typeof pickFiles;
  pickPhotos: typeof pickPhotos;
  /** Deletes the device's own copy of a picked file. */
  letGo(uri: string): unknown;
  put(url: string, part: Part, signal: AbortSignal): Promise<number>;
  /** Waits until the app is in front. */
  inFront(): Promise<void>;
  /** Asks until the service can be reached. */
  reach: WaitingLoads["reach"];
  /** Tells why the files may not be in their project, once the sheet can't. */
  tellFailure(name: string, error: unknown): void;
  /** Made anew for each attempt. */
  breather(): UploadPorts["breathe"];
} & Pick<UploadPorts<Part>, "read" | "partOf" | "sha256">;

/** So often a part is sent again whose connection was lost: a phone cuts it when it halts the app. */
const RESENDS = 3;

/** No platform ends a request that just hangs. Even a very slow line has sent a part by then. */
const LONGEST_PUT_MS = 15 * 60_000;

/**
 * One sheet's upload of files from this device. It makes a project for them, unless it is given one,
 * and deletes that again when the upload is given up: a project without its files is of no use. Once
 * everything has arrived and is handed over, it can't be given up any more.
 */
export class LocalUpload<Part = Uint8Array> {
  readonly store = createStore<LocalUploadState>(() => ({ stage: "pick", name: "" }));
  private isOpen = true;
  private openPickers = 0;
  private hasPickedByItself = false;
  private running?: AbortController;
  /** What an attempt may still need. */
  private files: readonly PickedFile[] = [];
  /** Made by an attempt, and neither attached to its upload nor deleted yet. */
  private created?: Project;
  /** Nobody knows how a handover ended, so the files may be in that project. */
  private mayHoldFiles = false;
  private readonly creation: RepeatedWrite;

  constructor(
    private readonly ports: Ports<Part>,
    private readonly projectId?: string,
  ) {
    this.creation = new RepeatedWrite({ randomId: ports.randomId, now: Date.now });
  }

  /** Returns what ends it with its sheet. */
  open = (): (() => void) => {
    this.isOpen = true;
    return this.end;
  };

  end = (): void => {
    this.isOpen = false;
    if (this.isHandingOver) return;
    if (this.running) this.running.abort();
    else this.hold([]);
    this.dropProject();
  };

  pick = (): Promise<void> => this.choose(this.ports.pickFiles);

  pickPhotos = (): Promise<void> =>
    this.choose((options) => this.ports.pickPhotos({ ...options, video: true, original: true }));

  /** The sheet's first picker needs no press. */
  pickByItself = (): void => {
    if (this.hasPickedByItself) return;
    this.hasPickedByItself = true;
    void this.pick();
  };

  /** Sends the same files once more, to the project that is there already. */
  retry = (): void => {
    const { picked, problem } = this.store.getState();
    if (picked && !problem) void this.attempt(async () => picked);
  };

  /** Returns false if there is nothing to give up: everything has arrived, or the sheet has gone. */
  cancel = (): boolean => {
    const { stage } = this.store.getState();
    if (!this.isOpen || this.isHandingOver || stage === "done") return false;
    if (this.running) {
      this.running.abort();
      this.set({ ending: true });
    }
    return true;
  };

  /** The service has all parts, and is told to import them. */
  private get isHandingOver(): boolean {
    return this.running !== undefined && this.store.getState().progress?.step === 2;
  }

  private async choose(
    picker: (options: { onError(error: unknown): void }) => Promise<PickedFile[]>,
  ): Promise<void> {
    // A phone refuses a second picker while one is open, which nobody needs to hear of. Nothing waits
    // for the first one: a browser may never show it.
    const isFirst = this.openPickers === 0;
    const onError = (error: unknown) => isFirst && this.set({ stage: "pick", error });
    this.openPickers += 1;
    const files = await picker({ onError });
    this.openPickers -= 1;
    if (files.length === 0 || !this.isOpen || this.running) return;
    this.hold(files);
    // Most of what is too large is refused by the sizes that the picker names, before any is copied.
    if (this.check(files.map((file) => ({ ...file, size: file.size ?? 0 })))) {
      await this.attempt(async (signal) => this.check(await this.measured(files, signal)));
    } else this.hold([]);
  }

  /** Shows what was picked, and returns it unless something keeps it from being uploaded. */
  private check(files: readonly PickedFile[]): PickedFiles | undefined {
    const picked = pickDocs(files);
    const problem = pickProblem(picked);
    const name = suggestName(picked.included);
    this.set({ picked, problem, name, result: undefined, error: undefined });
    if (!problem) return picked;
    this.set({ stage: "pick" });
    return undefined;
  }

  /** A picker names no size for an empty file, so that is read from the file itself. */
  private async measured(files: readonly PickedFile[], signal: AbortSignal): Promise<PickedFile[]> {
    const measure = async (file: PickedFile) => {
      const opened = await this.ports.read(file.uri).catch(() => undefined);
      opened?.close();
      return { ...file, size: opened?.size };
    };
    const all: PickedFile[] = [];
    for (const file of files) {
      all.push(file.size === undefined ? await abortable(measure(file), signal) : file);
    }
    return all;
  }

  /** Lets go of the files of the last choice. */
  private hold(files: readonly PickedFile[]): void {
    for (const { uri } of this.files) this.ports.letGo(uri);
    this.files = files;
  }

  private async attempt(
    prepare: (signal: AbortSignal) => Promise<PickedFiles | undefined>,
  ): Promise<void> {
    if (this.running) return;
    const controller = new AbortController();
    const { signal } = controller;
    this.running = controller;
    this.set({ stage: "run", error: undefined, progress: undefined, ending: false });
    try {
      const picked = await prepare(signal);
      if (!picked) return;
      const { included } = picked;
      const result = await runUpload(this.uploadPorts(signal), {
        files: included,
        name: this.store.getState().name,
        projectId: this.projectId,
        created: this.created?.project_id,
      });
      this.set({ stage: "done", result });
    } catch (error) {
      const isCanceled = error instanceof UploadError && error.kind === "canceled";
      if (signal.aborted || isCanceled) {
        this.set({ stage: "cancel" });
        this.dropProject();
      } else if (this.isOpen) this.set({ stage: "fail", error });
      else {
        this.dropProject();
        this.ports.tellFailure(this.store.getState().name, error);
      }
    } finally {
      this.running = undefined;
      const maySendAgain = this.isOpen && this.store.getState().stage === "fail";
      if (!maySendAgain) this.hold([]);
    }
  }

  private uploadPorts(signal: AbortSignal): UploadPorts<Part> {
    const { api, read, partOf, sha256, breather } = this.ports;
    return {
      createProject: (name) => this.createProject(name),
      begin: (request) => api.call("upload.Begin", request),
      put: (part, upload_id, index) => this.put(part, { upload_id, index }, signal),
      commit: (request) => this.handOver((options) => api.call("upload.Commit", request, options)),
      attach: async (project_id, upload_id, path) => {
        const source = { kind: "upload", upload_id, path } as const;
        await this.handOver((options) =>
          api.call("project.AttachSource", { project_id, source }, options),
        );
        // From now on it is a project like any other.
        if (this.created) this.ports.feed.putProject(this.created);
        this.created = undefined;
        this.mayHoldFiles = false;
      },
      untilThere: (uri) => abortable(untilThere(uri), signal),
      read,
      partOf,
      sha256,
      breathe: breather(),
      aborted: () => signal.aborted,
      progress: (progress) => this.set({ progress }),
    };
  }

  private async put(
    part: Part,
    place: { upload_id: string; index: number },
    signal: AbortSignal,
  ): Promise<number> {
    const { api, reach, inFront } = this.ports;
    for (let resends = 0; ; resends += 1) {
      // A file is open meanwhile, which must be closed with the sheet; and after a sign-out no answer
      // comes.
      const asked = reach(() => api.call("upload.ChunkURL", place));
      const { url } = await abortable(asked, signal);
      try {
        return await this.putOnce(url, part, signal);
      } catch (error) {
        if (!(error instanceof TransferLost) || resends === RESENDS) throw error;
      }
      await abortable(inFront(), signal);
    }
  }

  private putOnce(url: string, part: Part, signal: AbortSignal): Promise<number> {
    const { put, scheduler } = this.ports;
    const send = (ending: AbortSignal) => put(url, part, ending);
    return within(scheduler, LONGEST_PUT_MS, send, () => new TransferLost(), signal);
  }

  /**
   * Asks until an answer comes: whoever gives up has to send all files again. The key is the same each
   * time, so the service does it once.
   */
  private handOver<Reply>(
    ask: (options: { idempotencyKey: string }) => Promise<Reply>,
  ): Promise<Reply> {
    const options = { idempotencyKey: this.ports.randomId() };
    return this.ports.reach(() =>
      ask(options).catch((error) => {
        if (!isRefusal(error)) this.mayHoldFiles = true;
        throw error;
      }),
    );
  }

  private async createProject(name: string): Promise<string> {
    const workspace_id = await this.ports.workspaceId();
    // If only the reply got lost, the next attempt is given the same project, unless other files have
    // been picked since.
    this.created = await this.creation.send((keyFor) =>
      this.ports.api.call(
        "project.CreateProject",
        { workspace_id, name },
        { idempotencyKey: keyFor(name) },
      ),
    );
    const { project_id } = this.created;
    // The sheet was closed meanwhile.
    if (!this.isOpen) this.dropProject();
    return project_id;
  }

  private dropProject(): void {
    const { api, feed } = this.ports;
    const { created, mayHoldFiles } = this;
    if (!created) return;
    this.created = undefined;
    this.mayHoldFiles = false;
    if (mayHoldFiles) {
      feed.putProject(created);
      return;
    }
    const { project_id } = created;
    api
      .call("project.DeleteProject", { project_id })
      .then(feed.refresh)
      .catch(() => {});
  }

  private set(state: Partial<LocalUploadState>): void {
    if (this.isOpen) this.store.setState(state);
  }
}
