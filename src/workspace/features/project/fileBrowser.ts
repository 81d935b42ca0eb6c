import { createStore } from "zustand/vanilla";
import { decodeBase64Utf8 } from "@/common/format/base64";
import type { ApiClient } from "@/core/api/apiClient";
import type { ProjectFileEntry } from "@/core/contract/project";
import { isTextFile, parentDir } from "../model/paths";

const MOST_BYTES = 65_536;

export type FileBrowserState = {
  /** Relative to the project, "" for its root. */
  folder: string;
  /** Without a text it is being read. */
  file?: { path: string; text?: string };
  /** The entry of the folder from which the reader has just come back. */
  left?: string;
};

type Ports = { api: Pick<ApiClient, "call">; openExternal: (address: string) => void };

/** The way through a project's folders. It reads texts itself and leaves all other files to the browser. */
export class FileBrowser {
  readonly store = createStore<FileBrowserState>(() => ({ folder: "" }));
  private generation = 0;

  constructor(
    private readonly ports: Ports,
    private readonly projectId: string,
  ) {}

  enter(folder: string): void {
    this.leave();
    this.store.setState({ folder, file: undefined, left: undefined });
  }

  up(): void {
    const { folder } = this.store.getState();
    this.enter(parentDir(folder) ?? "");
    this.store.setState({ left: folder });
  }

  closeFile(): void {
    this.leave();
    this.store.setState(({ file }) => ({ file: undefined, left: file?.path }));
  }

  /** A folder or file that is still loading no longer opens. */
  leave(): void {
    this.generation += 1;
  }

  /** Rejects when the file can't be opened, unless another has been asked for since. */
  async open({ type, path }: ProjectFileEntry): Promise<void> {
    if (type === "dir") {
      this.enter(path);
      return;
    }
    this.leave();
    const began = this.generation;
    const counts = () => began === this.generation;
    const show = (file: FileBrowserState["file"]) => this.store.setState({ file });
    const { file } = this.store.getState();
    const isText = isTextFile(path);
    if (isText) show({ path });
    else if (file?.text === undefined) show(undefined);
    try {
      if (isText) {
        const text = await this.read(path);
        if (counts()) show({ path, text });
      } else {
        const where = { project_id: this.projectId, path };
        const { url } = await this.ports.api.call("preview.OpenFile", where);
        if (counts()) this.ports.openExternal(url);
      }
    } catch (error) {
      if (!counts()) return;
      if (isText) show(undefined);
      throw error;
    }
  }

  private async read(path: string): Promise<string> {
    const file = { project_id: this.projectId, path, max_bytes: MOST_BYTES };
    const { content_base64, truncated } = await this.ports.api.call("project.ReadFile", file);
    return decodeBase64Utf8(content_base64) + (truncated ? "\n…" : "");
  }
}
