/*
 * Hands out the addresses by which attachments are uploaded and downloaded, while the bytes
 * themselves pass through the storage routes. An upload is announced and checked here, gets a
 * place in the store, and can be downloaded or sent once its PUT has succeeded. One store serves
 * all users of a service and holds the samples from the start.
 */
import { defineOperations } from "../operation";
import { oneOf, optionalText, requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { checkUpload } from "./attachmentRules";
import { Attachments } from "./attachments";
import { samples } from "./samples";
import { downloadUrl, storageRoutes, uploadUrl } from "./storageRoutes";

const operations = defineOperations({
  "session.CreateAttachmentUpload": ({ sessions, attachments }, account, params, { origin }) => {
    // The session is not noted on the file, which belongs to the user and can be used in other
    // sessions too.
    sessions.get(account.user_id, requiredText(params, "session_id"));
    const kind = oneOf(params, "kind", ["image", "attached_file"]);
    const facts = {
      kind,
      name: requiredText(params, "name"),
      size: wholeNumber(params, "size", 0),
      content_type: optionalText(params, "content_type") ?? "application/octet-stream",
    } as const;
    // Comes before expect, so a refused upload leaves no entry in the store.
    checkUpload(facts);
    const file = attachments.expect(account.user_id, facts);
    return { attachment_id: file.ref, kind, upload_url: uploadUrl(origin, file) };
  },

  "session.GetAttachmentURL": ({ sessions, attachments }, account, params, { origin }) => {
    sessions.get(account.user_id, requiredText(params, "session_id"));
    const file = attachments.find(account.user_id, requiredText(params, "attachment_id"));
    // A file that is still awaited gets the same error as one that this user doesn't have.
    if (!file?.bytes) throw new ServiceError("NOT_FOUND");
    return { url: downloadUrl(origin, file) };
  },
});

export const attachmentsSubject: Subject<{ attachments: Attachments }> = {
  create: ({ random }) => ({ attachments: new Attachments(random, samples) }),
  operations,
  routes: storageRoutes,
};
