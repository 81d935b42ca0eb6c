import { putFile, readFile } from "@/common/files/transfer";
import { type Services, signedInService } from "@/services/services";
import { AttachmentList } from "./attachmentList";
import type { UploadPorts } from "./uploadOne";

/**
 * One list for each session, like the drafts, so that a late reply reaches the session that it
 * belongs to.
 */
class AttachmentLists {
  private readonly lists = new Map<string, AttachmentList>();

  constructor(private readonly services: Services) {}

  of(sessionId: string): AttachmentList {
    const { api, runtime } = this.services;
    const ports: UploadPorts = {
      create: (request) => api.call("session.CreateAttachmentUpload", request),
      read: readFile,
      put: putFile,
    };
    const list =
      this.lists.get(sessionId) ?? new AttachmentList(sessionId, ports, () => runtime.randomId());
    this.lists.set(sessionId, list);
    return list;
  }

  clear(): void {
    for (const list of this.lists.values()) list.clear();
  }
}

/** For `useSignedInService`. Uploads end with the user's sign-out. */
export const attachmentLists = signedInService({
  create: (services) => new AttachmentLists(services),
  clear: (lists) => lists.clear(),
});
