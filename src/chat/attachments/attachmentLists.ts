import { putFile, readFile } from "@/common/files/transfer";
import { type DraftFile, draftFiles } from "@/services/remembered/draftFiles";
import { type Services, signedInService } from "@/services/services";
import { AttachmentList, type ListPorts } from "./attachmentList";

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
    const { api, platform, runtime } = this.services;
    const ports: ListPorts = {
      create: (request) => api.call("session.CreateAttachmentUpload", request),
      read: readFile,
      put: putFile,
      hold: (id) => platform.storage.otherWindows?.hold(holdOf(id)),
    };
    const list = new AttachmentList(sessionId, ports, () => runtime.randomId());
    this.lists.set(sessionId, list);
    void this.keep(sessionId, list);
    return list;
  }

  clear(): void {
    this.ended = true;
    for (const stop of this.stops) stop();
    for (const list of this.lists.values()) list.clear();
  }

  private async keep(sessionId: string, list: AttachmentList): Promise<void> {
    const { platform, scope } = this.services;
    const files = scope.get(draftFiles);
    await files.restored;
    const elsewhere = (await platform.storage.otherWindows?.held()) ?? [];
    if (this.ended) return;
    let saved: readonly DraftFile[] = files
      .get(sessionId)
      .filter(({ id }) => !elsewhere.includes(holdOf(id)));
    list.bringBack(saved);
    const save = () => {
      const before = saved;
      saved = list.kept;
      const held = files.get(sessionId);
      // Those that another window still uploads aren't in this list.
      const next = files.join(before, saved, held);
      // An upload's progress is no reason to write.
      if (!isSame(next, held)) files.set(sessionId, next);
    };
    const follow = () => list.follow(files.get(sessionId));
    this.stops.push(list.store.subscribe(save), files.store.subscribe(follow));
    save();
  }
}

const holdOf = (fileId: string) => `upload ${fileId}`;

const isSame = (some: readonly DraftFile[], others: readonly DraftFile[]) =>
  some.length === others.length &&
  some.every(({ id, ref }, at) => id === others[at]?.id && ref?.ref === others[at]?.ref?.ref);

/** For `useSignedInService`. Uploads end with the user's sign-out. */
export const attachmentLists = signedInService({
  create: (services) => new AttachmentLists(services),
  clear: (lists) => lists.clear(),
});
