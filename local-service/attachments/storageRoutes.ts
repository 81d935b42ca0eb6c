/*
 * Makes the upload and download addresses of a file and answers the requests sent to them. Both
 * routes check the key first, then let any provoked trouble happen, and only then store or send
 * the bytes.
 */
import { Router } from "express";
import { meetTrouble } from "../http/provoked";
import { answerProvoked, receiveBytes } from "../http/receiveBytes";
import type { LocalService } from "../localService";
import { ServiceError } from "../serviceError";
import { refusal } from "./attachmentRules";
import type { Attachment } from "./attachments";

/**
 * The path has to fit the routes below. Encoding keeps the ref within one segment, and Express
 * decodes it again.
 */
export const uploadUrl = (origin: string, { ref, writeKey }: Attachment) =>
  `${origin}/storage/${encodeURIComponent(ref)}?key=${writeKey}`;

export const downloadUrl = (origin: string, { ref, readKey }: Attachment) =>
  `${origin}/storage/${encodeURIComponent(ref)}?key=${readKey}`;

/** Where the bytes of attachments go and come from. The key in the address is all the permit. */
export function storageRoutes(service: LocalService): Router {
  const { attachments, trouble } = service;
  const router = Router();

  router.put("/storage/:ref", async (request, response) => {
    const file = attachments.unlock(request.params.ref, "writeKey", request.query.key);
    const bytes = await receiveBytes(service, request, "storage.Put");
    // Without bytes the file is left as it was, and nothing more is answered here.
    if (!bytes) return;
    // The announced size has passed checkUpload, so this comparison also holds the stored bytes to
    // its limits.
    if (bytes.length !== file.size) throw refusal("attachment_size_mismatch");
    file.bytes = bytes;
    file.content_type = request.get("Content-Type") ?? file.content_type;
    response.status(200).end();
  });

  router.get("/storage/:ref", async (request, response) => {
    const file = attachments.unlock(request.params.ref, "readKey", request.query.key);
    await meetTrouble(service, trouble.takeCall("storage.Get"));
    if (!file.bytes) throw new ServiceError("NOT_FOUND");
    // Images may be shown in place, while other files are sent as downloads under their name.
    if (file.kind !== "image") response.attachment(file.name);
    // Whatever was uploaded, it never runs as a page of the service.
    response.set({ "Content-Security-Policy": "sandbox", "X-Content-Type-Options": "nosniff" });
    // The type is set after attachment, which sets one from the file name's extension; the other
    // way round, that one would replace the stored type.
    response.type(file.content_type).send(file.bytes);
  });

  router.use(answerProvoked);
  return router;
}
