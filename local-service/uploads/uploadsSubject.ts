import { Router } from "express";
import type { UploadedChunk, UploadRecord } from "@/core/contract/upload";
import { answerProvoked, receiveBytes } from "../http/receiveBytes";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { invalid, list, requiredText, sentAs, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { isInside, Uploads } from "./uploads";

const operations = defineOperations({
  "upload.Begin": ({ uploads, projects }, { user_id }, params) => {
    const { record } = projects.get(user_id, requiredText(params, "project_id"));
    const dest_dir = requiredText(params, "dest_dir");
    if (!isInside(dest_dir)) throw invalid(params, "dest_dir");
    const announced = {
      bytes: wholeNumber(params, "archive_bytes", 0, 1),
      parts: wholeNumber(params, "chunk_count", 0, 1),
    };
    const upload = uploads.begin(user_id, record.project_id, dest_dir, announced);
    return { upload_id: upload.record.upload_id, chunk_size: uploads.partBytes };
  },

  "upload.ChunkURL": ({ uploads }, { user_id }, params, { origin }) => {
    const { record, announced, writeKey } = uploads.get(user_id, requiredText(params, "upload_id"));
    const index = wholeNumber(params, "index", 0);
    if (index >= announced.parts) throw invalid(params, "index");
    return { url: `${origin}/storage/${record.upload_id}/${index}?key=${writeKey}` };
  },

  "upload.Commit": ({ uploads }, { user_id }, params) => {
    const upload = uploads.get(user_id, requiredText(params, "upload_id"));
    if (upload.record.status !== "uploading") throw new ServiceError("CONFLICT");
    upload.check(list(params, "chunks").map((chunk) => sentAs<UploadedChunk>(chunk) as object));
    upload.record.status = "processing";
  },

  "upload.Get": ({ uploads }, { user_id }, params) =>
    uploads.get(user_id, requiredText(params, "upload_id")).record,

  "project.AttachSource": ({ uploads, projects, log }, { user_id, display_name }, params) => {
    const project = projects.get(user_id, requiredText(params, "project_id"));
    const source = sentAs<{ upload_id: string; path: string }>(params.source);
    const upload = uploads.get(user_id, requiredText(source, "upload_id"));
    const { record } = upload;
    if (record.project_id !== project.record.project_id) throw new ServiceError("NOT_FOUND");
    if (requiredText(source, "path") !== record.dest_dir) throw invalid(source, "path");
    // Its parts are gone once an import has begun.
    if (record.status !== "processing" || upload.parts.size === 0)
      throw new ServiceError("CONFLICT");
    project.change({ sources: [...(project.record.sources ?? []), { kind: "upload" }] });
    uploads.import(upload, display_name).catch((error) => log(`An import failed: ${error}`));
  },
});

/** Takes the parts. The key in the address is all the permit. */
function partRoutes(service: LocalService): Router {
  const router = Router();
  router.put("/storage/:upload/:index", async (request, response) => {
    const upload = service.uploads.unlock(request.params.upload, request.query.key);
    const index = Number(request.params.index);
    if (!Number.isInteger(index) || index >= upload.announced.parts) {
      throw new ServiceError("NOT_FOUND");
    }
    const bytes = await receiveBytes(service, request, `storage.Part${index + 1}`);
    if (!bytes) return;
    upload.put(index, bytes);
    response.status(200).end();
  });
  router.use(answerProvoked);
  return router;
}

export const uploadsSubject: Subject<{ uploads: Uploads }> = {
  create: ({ clock, random, projects, pace }) => ({
    uploads: new Uploads(clock, random, projects, pace),
  }),
  operations,
  routes: partRoutes,
  troubles: {
    uploads({ uploads }, wanted: Pick<Uploads, "partBytes" | "mostBytes">) {
      Object.assign(uploads, wanted);
    },
    uploadEnd({ uploads }, ending: Pick<UploadRecord, "status" | "error">) {
      uploads.ending = ending;
    },
  },
};
