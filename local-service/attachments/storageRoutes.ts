import { buffer } from "node:stream/consumers";
import { type ErrorRequestHandler, Router } from "express";
import { meetTrouble, ProvokedFailure, sendFailure } from "../http/provoked";
import type { LocalService } from "../localService";
import { ServiceError } from "../serviceError";
import { refusal } from "./attachmentRules";
import type { Attachment } from "./attachments";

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
    // A storage is another party: a client that shows it the service's token has a fault.
    if (request.get("Authorization")) throw refusal("unexpected_authorization");
    // While it waits nothing is read, so that a large upload stands still on its way.
    const failure = await meetTrouble(service, trouble.takeCall("storage.Put")).catch((e) => e);
    const bytes = await buffer(request).catch(() => undefined);
    if (!bytes) return;
    if (failure) throw failure;
    if (bytes.length !== file.size) throw refusal("attachment_size_mismatch");
    file.bytes = bytes;
    file.content_type = request.get("Content-Type") ?? file.content_type;
    response.status(200).end();
  });

  router.get("/storage/:ref", async (request, response) => {
    const file = attachments.unlock(request.params.ref, "readKey", request.query.key);
    await meetTrouble(service, trouble.takeCall("storage.Get"));
    if (!file.bytes) throw new ServiceError("NOT_FOUND");
    if (file.kind !== "image") response.attachment(file.name);
    // Whatever was uploaded, it never runs as a page of the service.
    response.set({ "Content-Security-Policy": "sandbox", "X-Content-Type-Options": "nosniff" });
    response.type(file.content_type).send(file.bytes);
  });

  router.use(answerProvoked);
  return router;
}

const answerProvoked: ErrorRequestHandler = (error, _request, response, next) => {
  if (error instanceof ProvokedFailure) sendFailure(response, error.failure);
  else next(error);
};
