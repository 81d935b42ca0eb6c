import { createStore, type StoreApi } from "zustand/vanilla";
import { isRecord } from "@/core/contract/outsideData";
import type { MessageAttachment } from "@/core/contract/session";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import type { KvStorage } from "@/core/ports";
import type { StagedAttachment } from "../pickedFile";
import { signedInService } from "../services";
import { DraftKeeper } from "./draftKeeper";

export const DRAFT_FILES_NAMESPACE = "draftFiles";

/** A file that was picked for a message. */
export type DraftFile = StagedAttachment & {
  /** Once the service has it. */
  ref?: MessageAttachment;
};

type Files = readonly DraftFile[];

const NONE: Files = [];

/** The files of what the user has begun to write, by session. They stay as long as the words. */
export class DraftFiles {
  readonly store: StoreApi<Keyed<Files>> = createStore<Keyed<Files>>()(() => keyed());
  private readonly keeper: DraftKeeper<Files>;

  constructor(storage: KvStorage, userId: string, mayStay = () => false) {
    const place = { storage, namespace: DRAFT_FILES_NAMESPACE, userId, mayStay };
    this.keeper = new DraftKeeper<Files>(this, place, NONE, filesIn);
  }

  get restored(): Promise<void> {
    return this.keeper.restored;
  }

  get(sessionId: string): Files {
    return this.store.getState()[sessionId] ?? NONE;
  }

  set(sessionId: string, files: Files): void {
    this.store.setState(
      (all) => (files.length > 0 ? withKey(all, sessionId, files) : withoutKey(all, sessionId)),
      true,
    );
  }

  append(sessionId: string, files: Files): void {
    this.set(sessionId, [...this.get(sessionId), ...files]);
  }

  takeFirst(files: Files): (arrived: boolean) => void {
    return this.keeper.takeFirst(files);
  }

  close(): Promise<void> {
    return this.keeper.close();
  }
}

function filesIn(stored: unknown): Files | undefined {
  return Array.isArray(stored) ? stored.filter(isFile) : undefined;
}

const isFile = (value: unknown): value is DraftFile =>
  isRecord(value) && ["id", "uri", "name", "type"].every((name) => typeof value[name] === "string");

/** For `useSignedInService`: like the texts, they are deleted at a sign-out. */
export const draftFiles = signedInService({
  create({ platform: { storage, auth } }) {
    const userId = auth.userId() ?? "";
    return new DraftFiles(storage, userId, () => auth.lastUserId() === userId);
  },
  clear: (files) => files.close(),
});
