import { createStore, type StoreApi } from "zustand/vanilla";
import { isRecord } from "@/core/contract/outsideData";
import type { MessageAttachment } from "@/core/contract/session";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import type { KvStorage } from "@/core/ports";
import type { StagedAttachment } from "../pickedFile";
import type { CachedFiles } from "../platform/files/cachedFilesPort";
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

  constructor(
    storage: KvStorage,
    private readonly cachedFiles: CachedFiles,
    userId: string,
    mayStay = () => false,
  ) {
    const place = { storage, namespace: DRAFT_FILES_NAMESPACE, userId, mayStay };
    this.keeper = new DraftKeeper<Files>(this, place, NONE, (stored) =>
      filesIn(stored)?.map((file) => ({ ...file, uri: cachedFiles.find(file.uri) })),
    );
    this.store.subscribe((_now, before) => void this.letGo(before));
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

  /** Deletes the copies that no draft has any more. One may be on its way from one draft to another. */
  private async letGo(before: Keyed<Files>): Promise<void> {
    await Promise.resolve();
    const kept = addressesIn(this.store.getState());
    for (const uri of addressesIn(before)) if (!kept.has(uri)) void this.cachedFiles.letGo(uri);
  }
}

const addressesIn = (drafts: Keyed<Files>) =>
  new Set(
    Object.values(drafts)
      .flat()
      .map(({ uri }) => uri),
  );

const DAY_MS = 24 * 60 * 60_000;

/** Deletes the copies that an earlier run of the app has left, and that no user's draft names. */
export async function deleteStrayFiles(storage: KvStorage, cachedFiles: CachedFiles, now: number) {
  const users = await storage.keys(DRAFT_FILES_NAMESPACE);
  const drafts = await Promise.all(users.map((user) => storage.get(DRAFT_FILES_NAMESPACE, user)));
  const named = JSON.stringify(drafts);
  for (const uri of cachedFiles.listBefore(now - DAY_MS)) {
    // An older address may begin with another folder, but no two copies have the same name.
    const name = uri.slice(uri.lastIndexOf("/"));
    if (!named.includes(name)) void cachedFiles.letGo(uri);
  }
}

function filesIn(stored: unknown): Files | undefined {
  return Array.isArray(stored) ? stored.filter(isFile) : undefined;
}

const isFile = (value: unknown): value is DraftFile =>
  isRecord(value) && ["id", "uri", "name", "type"].every((name) => typeof value[name] === "string");

/** For `useSignedInService`: like the texts, they are deleted at a sign-out. */
export const draftFiles = signedInService({
  create({ platform: { storage, cachedFiles, auth } }) {
    const userId = auth.userId() ?? "";
    return new DraftFiles(storage, cachedFiles, userId, () => auth.lastUserId() === userId);
  },
  clear: (files) => files.close(),
});
