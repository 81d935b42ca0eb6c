/*
 * Hands out addresses for files instead of their content. An upload first announces a file, whose
 * address then takes the bytes; downloads look up a stored file by its id or by its path in a
 * project. Exporting a session writes a new file into the same store and returns its address in
 * the same way.
 */
import { checkUpload } from "../attachments/attachmentRules";
import { downloadUrl, uploadUrl } from "../attachments/storageRoutes";
import { optionalText, requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Operations } from "./operation";

export const attachmentOperations: Operations = {
  "session.CreateAttachmentUpload": ({ sessions, attachments }, account, params, origin) => {
    sessions.get(account.user_id, requiredText(params, "session_id"));
    const kind = requiredText(params, "kind");
    // Besides refusing other words, this narrows kind from text to the two literals, which the
    // facts below then carry with them.
    if (kind !== "image" && kind !== "attached_file") {
      throw new ServiceError("INVALID_ARGUMENT", { field: "kind" });
    }
    const facts = {
      kind,
      name: requiredText(params, "name"),
      size: wholeNumber(params, "size", 0),
      content_type: optionalText(params, "content_type") ?? "application/octet-stream",
    } as const;
    // Comes before the file is expected, so an upload that is refused here leaves no entry behind.
    checkUpload(facts);
    const file = attachments.expect(account.user_id, facts);
    return { attachment_id: file.ref, kind, upload_url: uploadUrl(origin, file) };
  },

  "session.GetAttachmentURL": ({ sessions, attachments }, account, params, origin) => {
    sessions.get(account.user_id, requiredText(params, "session_id"));
    const file = attachments.find(account.user_id, requiredText(params, "attachment_id"));
    // A file is known from the moment its upload is announced, so one without bytes is treated as
    // not found until its content has arrived.
    if (!file?.bytes) throw new ServiceError("NOT_FOUND");
    return { url: downloadUrl(origin, file) };
  },

  "preview.OpenFile": ({ projects, holdings, attachments }, { user_id }, params, origin) => {
    const { project_id } = projects.get(user_id, requiredText(params, "project_id"));
    // Files are kept by project and then by path, each path giving an attachment's ref. A project
    // without files yields undefined here and ends as NOT_FOUND below.
    const ref = holdings.of(user_id).files[project_id]?.[requiredText(params, "path")];
    const file = ref && attachments.find(user_id, ref);
    if (!file) throw new ServiceError("NOT_FOUND");
    return { url: downloadUrl(origin, file) };
  },

  /** The session as it stands now: its title and what no edit has discarded of its log. */
  "session.ExportSessionShare": ({ sessions, attachments }, { user_id }, params, origin) => {
    const { record, log } = sessions.get(user_id, requiredText(params, "session_id"));
    // Keeps runs of letters and digits in any script: "Fix: login (v2)" becomes
    // "Fix-login-v2.cshare". A missing title, or one of punctuation alone, has no match and gives
    // "session.cshare".
    const words = record.title?.match(/[\p{L}\p{N}]+/gu) ?? ["session"];
    const filename = `${words.join("-")}.cshare`;
    const events = log.page(0, log.lastSeq, false).messages;
    const { ref } = attachments.put(user_id, {
      name: filename,
      content_type: "application/octet-stream",
      content: JSON.stringify({ title: record.title, events }),
    });
    // Only the ref is taken from storing the file, so the file itself is looked up again for its
    // address.
    const file = attachments.find(user_id, ref);
    return { download_url: file && downloadUrl(origin, file), filename };
  },
};
