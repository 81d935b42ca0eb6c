import { putFile, readFile } from "@/common/files/transfer";
import { type DraftFile, type DraftFiles, draftFiles } from "@/services/remembered/draftFiles";
import { type Services, signedInService } from "@/services/services";
import { AttachmentList, type Tiles } from "./attachmentList";
import type { UploadPorts } from "./uploadOne";

/**
 * One list for each session, like the drafts, so that a late reply reaches the session that it
 * belongs to. Its files stay as long as the words do.
 */
class AttachmentLists {
  private readonly lists = new Map<string, AttachmentList>();
  private readonly stops: (() => void)[] = [];
  private ended = false;

  constructor(private readonly services: Services) {}

  of(sessionId: string): AttachmentList {
    const known = this.lists.get(sessionId);
    if (known) return known;
    const { api, runtime, scope } = this.services;
    const ports: UploadPorts = {
      create: (request) => api.call("session.CreateAttachmentUpload", request),
      read: readFile,
      put: putFile,
    };
    const list = new AttachmentList(sessionId, ports, () => runtime.randomId());
    this.lists.set(sessionId, list);
    const kept = scope.get(draftFiles);
    void kept.restored.then(() => this.keep(sessionId, list, kept));
    return list;
  }

  clear(): void {
    this.ended = true;
    for (const stop of this.stops) stop();
    for (const list of this.lists.values()) list.clear();
  }

  private keep(sessionId: string, list: AttachmentList, files: DraftFiles): void {
    if (this.ended) return;
    list.bringBack(files.get(sessionId));
    const save = (now: Tiles, before: Tiles) => {
      const listed = new Set([...before, ...now].map(({ id }) => id));
      const held = files.get(sessionId);
      // What another window still uploads isn't in this list, and stays.
      const next = [...list.kept, ...held.filter(({ id }) => !listed.has(id))];
      // An upload's progress is no reason to write.
      if (!isSame(next, held)) files.set(sessionId, next);
    };
    save(list.tiles, []);
    const follow = () => list.follow(files.get(sessionId));
    this.stops.push(list.store.subscribe(save), files.store.subscribe(follow));
  }
}

const isSame = (some: readonly DraftFile[], others: readonly DraftFile[]) =>
  some.length === others.length &&
  some.every(({ id, ref }) =>
    others.some((other) => other.id === id && other.ref?.ref === ref?.ref),
  );

/** For `useSignedInService`. Uploads end with the user's sign-out. */
export const attachmentLists = signedInService({
  create: (services) => new AttachmentLists(services),
  clear: (lists) => lists.clear(),
});
