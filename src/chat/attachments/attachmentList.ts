import { createStore, type StoreApi } from "zustand/vanilla";
import type { MessageAttachment } from "@/core/contract/session";
import type { PickedFile } from "@/services/pickedFile";
import type { DraftFile } from "@/services/remembered/draftFiles";
import { chatErrorText } from "../session/chatErrorText";
import type { PendingAttachment } from "./pendingAttachment";
import { restoredPending } from "./queuedAttachments";
import { UploadError, type UploadPorts, uploadOne } from "./uploadOne";

export type Tiles = readonly PendingAttachment[];

/** The attachments of the message that is being written to one session. Each uploads at once, beside the others. */
export class AttachmentList {
  readonly store: StoreApi<Tiles> = createStore<Tiles>()(() => []);
  /** By tile id. Progress and results of an aborted upload are ignored. */
  private readonly uploads = new Map<string, AbortController>();

  constructor(
    private readonly sessionId: string,
    private readonly ports: UploadPorts,
    private readonly newId: () => string,
  ) {}

  get tiles(): Tiles {
    return this.store.getState();
  }

  add(files: readonly PickedFile[]): void {
    const added: Tiles = files.map((file) => ({ id: this.newId(), file, status: "uploading" }));
    this.append(added);
    for (const tile of added) void this.upload(tile);
  }

  /** Takes in the attachments of a message that has left the queue. */
  restore(refs: readonly MessageAttachment[]): void {
    this.append(restoredPending(refs, this.newId));
  }

  retry(id: string): void {
    const tile = this.tiles.find((listed) => listed.id === id);
    if (tile) void this.upload(tile);
  }

  remove(id: string): void {
    this.replace(this.tiles.filter((tile) => tile.id !== id));
  }

  clear(): void {
    this.replace([]);
  }

  /** What another run of the app needs of them. */
  get kept(): readonly DraftFile[] {
    return this.tiles.map(({ id, file, ref }) => {
      if (!ref) return { ...file, id };
      const { previewUrl, ...sent } = ref;
      return { ...file, id, ref: sent };
    });
  }

  /**
   * Takes in what an earlier run of the app has left. What it hadn't uploaded is tried again, and stays
   * as failed if the device no longer has it.
   */
  bringBack(files: readonly DraftFile[]): void {
    const tiles = files.flatMap(({ id, ref, ...file }): Tiles => {
      return ref ? restoredPending([ref], () => id) : [{ id, file, status: "uploading" }];
    });
    this.append(tiles);
    for (const tile of tiles) if (tile.status === "uploading") void this.upload(tile);
  }

  /**
   * Takes over what another window of the browser has done to the same files. One that is uploaded there
   * comes once it is ready.
   */
  follow(files: readonly DraftFile[]): void {
    const next = files.flatMap(({ id, ref }): Tiles => {
      const tile = this.tiles.find((listed) => listed.id === id);
      if (!ref || tile?.ref?.ref === ref.ref) return tile ? [tile] : [];
      return restoredPending([ref], () => id);
    });
    this.replace(next);
  }

  private async upload({ id, file }: PendingAttachment): Promise<void> {
    this.uploads.get(id)?.abort();
    const upload = new AbortController();
    const { signal } = upload;
    this.uploads.set(id, upload);
    const report = (state: Omit<PendingAttachment, "id" | "file">) => {
      if (signal.aborted) return;
      this.set(this.tiles.map((tile) => (tile.id === id ? { id, file, ...state } : tile)));
    };
    const onProgress = (progress: number) => report({ status: "uploading", progress });
    report({ status: "uploading" });
    try {
      const ref = await uploadOne(this.ports, this.sessionId, file, onProgress, signal);
      const preview = ref.kind === "image" && { previewUrl: file.uri };
      report({ status: "ready", progress: 1, ref: { ...ref, ...preview } });
    } catch (failure) {
      const error = failure instanceof UploadError ? failure.message : chatErrorText(failure);
      report({ status: "failed", error });
    }
    if (!signal.aborted) this.uploads.delete(id);
  }

  private append(tiles: Tiles): void {
    if (tiles.length > 0) this.set([...this.tiles, ...tiles]);
  }

  /** Ends the uploads of the tiles that go. */
  private replace(tiles: Tiles): void {
    for (const tile of this.tiles) {
      if (tiles.includes(tile)) continue;
      this.uploads.get(tile.id)?.abort();
      this.uploads.delete(tile.id);
    }
    this.set(tiles);
  }

  private set(tiles: Tiles): void {
    this.store.setState(tiles, true);
  }
}
